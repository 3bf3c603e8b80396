/*
 * Provides the frame for a recording's media and the centered message shown inside it. MediaBox
 * picks its shape from whether there is video, and MediaHint lies over the whole box, which works
 * because the box is positioned relatively.
 */
import type { ComponentProps, ReactNode } from 'react'
import { FilmStripIcon } from '@phosphor-icons/react/FilmStrip'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '~/ui/icon.ts'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'

/**
 * A click handler also turns the cursor into a pointer, so leave onClick undefined while there is
 * nothing to press.
 */
interface MediaBoxProps extends Pick<ComponentProps<'div'>, 'onClick' | 'onDoubleClick'> {
  hasVideo: boolean
  /** Takes all the room there is instead of a shape of its own. */
  fill?: boolean
  children: ReactNode
}

/** Where the picture is, or what stands for it. */
export const MediaBox = ({ hasVideo, fill = false, onClick, ...others }: MediaBoxProps) => (
  <div
    role="presentation"
    onClick={onClick}
    {...others}
    {...stylex.props(
      styles.box,
      hasVideo ? styles.video : styles.sound,
      onClick && styles.pressable,
      fill && styles.filling,
    )}
  />
)

/**
 * With text beside it the spinner is hidden from screen readers, since the text already says what
 * is going on. While busy, Icon isn't used.
 */
interface MediaHintProps {
  /** Something is under way. */
  busy?: boolean
  Icon?: IconGlyph
  children?: ReactNode
}

export const MediaHint = ({ busy = false, Icon = FilmStripIcon, children }: MediaHintProps) => (
  <div role="status" {...stylex.props(styles.hint)}>
    {busy ? (
      <Spinner width={24} height={24} aria-hidden={children ? true : undefined} />
    ) : (
      <Icon aria-hidden {...stylex.props(styles.icon)} />
    )}
    {children && <Text variant="body3">{children}</Text>}
  </div>
)

/**
 * When styles are combined, the later one wins, so filling has to come after video and sound to
 * replace their aspect ratio, and after box to replace its corners and background. At a width of
 * 560, video is 315 high and sound 175.
 */
const styles = stylex.create({
  box: {
    position: 'relative',
    overflow: 'hidden',
    width: '100%',
    borderRadius: radii.xl,
    backgroundColor: colors.bgMuted,
  },
  video: { aspectRatio: 16 / 9 },
  sound: { aspectRatio: 16 / 5 },
  pressable: { cursor: 'pointer' },
  filling: { flexGrow: 1, minHeight: 0, aspectRatio: 'auto', borderRadius: 0, backgroundColor: 'black' },
  icon: { width: 28, height: 28 },
  hint: {
    position: 'absolute',
    inset: 0,
    display: 'flex',
    flexDirection: 'column',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.md,
    paddingInline: spacing.xl,
    textAlign: 'center',
    color: colors.textTertiary,
  },
})
