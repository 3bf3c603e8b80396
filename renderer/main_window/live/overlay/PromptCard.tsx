/*
 * Draws the card for a meeting prompt. PromptCard turns its texts into a head, a title line and a
 * description, and passes the rest on to PromptCardFrame, which puts the action row, the dismiss
 * button and the countdown after them. The pointer handlers go down as rest props to the section
 * element, so the owner of a list learns which card the pointer is over. No state is kept here.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, shadows, sizes, spacing } from '~/ui/tokens.stylex'

/**
 * Both are required: an owner that doesn't follow the pointer passes functions that do nothing, as
 * MeetingPromptsRegion does.
 */
export interface PointerHandlers {
  onPointerEnter: () => void
  onPointerLeave: () => void
}

interface PromptCardFrameProps extends PointerHandlers {
  children: ReactNode
  action?: ReactNode
  countdown?: ReactNode
  /**
   * Without it there is no dismiss button, though the head of PromptCard keeps its 32px of room.
   */
  onDismiss?: () => void
}

/** Its head leaves room for the button that dismisses it, to which Tab comes last. */
export const PromptCardFrame = ({ children, action, countdown, onDismiss, ...pointer }: PromptCardFrameProps) => (
  <section {...pointer} {...stylex.props(styles.card)}>
    {children}
    {action && <div {...stylex.props(styles.row)}>{action}</div>}
    {onDismiss && <DismissPromptButton onDismiss={onDismiss} />}
    {countdown}
  </section>
)

function DismissPromptButton({ onDismiss }: { onDismiss: () => void }) {
  const { t } = useLingui()
  return (
    <Button variant="ghost" size="xs" Icon={XIcon} aria-label={t`Dismiss`} onClick={onDismiss} style={styles.dismiss} />
  )
}

interface PromptCardProps extends Omit<PromptCardFrameProps, 'children'> {
  leading: ReactNode
  label?: string
  title: string
  description?: string
}

/**
 * With a label, the head shows the label and the title goes below it on up to two lines. Without
 * one, the title itself is the head, cut to one line, and its title attribute holds the full text.
 */
export function PromptCard({ leading, label, title, description, ...frame }: PromptCardProps) {
  return (
    <PromptCardFrame {...frame}>
      <header {...stylex.props(styles.row, promptHead)}>
        {leading}
        <Text
          variant={label ? 'label3' : 'label2'}
          color={label ? 'textTertiary' : 'textPrimary'}
          truncate
          title={label ?? title}
          style={styles.head}
        >
          {label ?? title}
        </Text>
      </header>
      {label && (
        <Text variant="label2" color="textPrimary" numberOfLines={2}>
          {title}
        </Text>
      )}
      {description && (
        <Text variant="body2" color="textSecondary" style={styles.description}>
          {description}
        </Text>
      )}
    </PromptCardFrame>
  )
}

const styles = stylex.create({
  card: {
    position: 'relative',
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.md,
    padding: spacing.lg,
    overflow: 'hidden',
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.xl,
    backgroundColor: colors.bgElevated,
    color: colors.textPrimary,
    boxShadow: shadows.shadowLg,
  },
  row: { display: 'flex', alignItems: 'center', gap: spacing.sm, minWidth: 0 },
  /** It may name a folder. */
  description: { overflowWrap: 'anywhere' },
  head: { flexGrow: 1 },
  roomToDismiss: { minHeight: sizes.controlXs, paddingInlineEnd: 32 },
  dismiss: { position: 'absolute', top: spacing.lg, insetInlineEnd: spacing.lg },
})

/**
 * For heads that are built outside PromptCard. The dismiss button is positioned absolutely and
 * takes no space in the flow, so a head without this padding would run under it.
 */
export const promptHead = styles.roomToDismiss
