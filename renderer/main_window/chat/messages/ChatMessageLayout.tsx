import { createContext, use, type ComponentPropsWithRef, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '~/ui/scales.ts'
import { colors, motion, radii, spacing, windowHeights } from '~/ui/tokens.stylex'

type BoxProps = Styled<ComponentPropsWithRef<'div'>>

/** The user's messages stand at the end, the assistant's over the whole width. */
export function ChatMessageFrame({ align = 'start', style, ...others }: BoxProps & { align?: 'start' | 'end' }) {
  return <div data-message="" {...others} {...stylex.props(styles.frame, align === 'end' && styles.end, style)} />
}

export function ChatMessageBubble({ style, ...others }: BoxProps) {
  return <div {...others} {...stylex.props(styles.bubble, style)} />
}

/** Whether all texts of the thread are drawn, which are what one waits for. */
export const TextsDrawnContext = createContext(true)

/** Its buttons are drawn after the texts. */
export function ChatMessageFooter({ style, children, ...others }: BoxProps) {
  const areTextsDrawn = use(TextsDrawnContext)
  return (
    <div {...others} {...stylex.props(styles.footer, style)}>
      {areTextsDrawn && children}
    </div>
  )
}

/** Buttons that show while the pointer or the focus is on their message. */
export const QuietActions = ({ children }: { children: ReactNode }) => (
  <span data-quiet="" {...stylex.props(styles.quiet)}>
    {children}
  </span>
)

const used = ':is([data-message]:is(:hover, :focus-within) *)'
const allQuiet = ':has(> [data-quiet]:only-child)'

const styles = stylex.create({
  frame: { display: 'flex', flexDirection: 'column', alignItems: 'stretch', gap: spacing.md, width: '100%' },
  end: { alignItems: 'flex-end' },
  bubble: {
    boxSizing: 'border-box',
    maxWidth: '85%',
    paddingBlock: spacing.md,
    paddingInline: spacing.xl,
    overflowWrap: 'anywhere',
    borderRadius: radii.xl3,
    backgroundColor: colors.bgMuted,
  },
  // The glyphs, not their buttons, stand in line with the text.
  footer: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.half,
    minHeight: 24,
    marginInline: -5,
    // Buttons that hardly ever show take no room from the answer in a low window: they lie over its beginning.
    marginTop: { default: 0, [windowHeights.low]: { default: 0, [allQuiet]: `calc(-1 * ${spacing.md})` } },
    marginBottom: { default: 0, [windowHeights.low]: { default: 0, [allQuiet]: -24 } },
    zIndex: { default: 'auto', [windowHeights.low]: { default: 'auto', [allQuiet]: 1 } },
  },
  // What always shows stands at the outer end.
  quiet: {
    display: 'inline-flex',
    order: -1,
    gap: spacing.half,
    opacity: { default: 0, [used]: 1 },
    pointerEvents: { default: 'none', [used]: 'auto' },
    transitionProperty: 'opacity',
    transitionDuration: motion.durationNormal,
    transitionTimingFunction: motion.easingOut,
  },
})
