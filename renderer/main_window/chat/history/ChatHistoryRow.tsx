/*
 * Draws one chat of the history as a list item: a button with the title and the time of its last
 * update, and beside it the menu of actions. The row keeps no state; it hands the whole thread to
 * `onSelect` and `onDeleted`, and the caller decides which row is active.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { ChatThread } from '~/api/index.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { typographyStyles } from '~/ui/scales.ts'
import { useTimeAgo } from '../../core/useTimeAgo.ts'
import { ThreadActionsMenu } from '../thread/ThreadActionsMenu.tsx'

export interface ChatHistoryRowProps {
  thread: ChatThread
  active: boolean
  onSelect: (thread: ChatThread) => void
  /**
   * Left out, it reaches the menu as undefined and not as a wrapper that does nothing.
   */
  onDeleted?: (thread: ChatThread) => void
}

export function ChatHistoryRow({ thread, active, onSelect, onDeleted }: ChatHistoryRowProps) {
  const { t } = useLingui()
  const { title, updated_at } = thread
  // The menu stands beside the button and not in it, since a button can't hold another one.
  // `useTimeAgo` is a hook called within the markup, so no early return may come before this.
  return (
    <div role="listitem" {...stylex.props(styles.row, active && styles.active)}>
      <button
        type="button"
        aria-current={active || undefined}
        onClick={() => onSelect(thread)}
        {...stylex.props(typographyStyles.body2, styles.button)}
      >
        <Text truncate style={styles.title}>
          {title || t`New chat`}
        </Text>
        <Text as="time" dateTime={updated_at} variant="caption" color="textTertiary" style={styles.time}>
          {useTimeAgo(updated_at)}
        </Text>
      </button>
      <ThreadActionsMenu thread={thread} onDeleted={onDeleted && (() => onDeleted(thread))} />
    </div>
  )
}

/**
 * `minWidth: 0` lets the button become narrower than its title, which is then cut short, while the
 * time keeps its width.
 */
const styles = stylex.create({
  row: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.half,
    paddingInlineEnd: spacing.xs,
    borderRadius: radii.md,
    backgroundColor: { default: 'transparent', ':hover': colors.bgSurfaceHover },
  },
  active: { backgroundColor: { default: colors.bgActive, ':hover': colors.bgActive } },
  button: {
    display: 'flex',
    alignItems: 'center',
    flexGrow: 1,
    flexShrink: 1,
    gap: spacing.md,
    minWidth: 0,
    height: 36,
    paddingBlock: 0,
    paddingInline: spacing.md,
    borderWidth: 0,
    borderRadius: radii.md,
    backgroundColor: 'transparent',
    color: colors.textPrimary,
    textAlign: 'start',
    cursor: 'pointer',
    outline: 'none',
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
  title: { flexGrow: 1 },
  time: { flexShrink: 0 },
})
