/*
 * Draws one step as an icon with a text beside it. A running step has a spinner; for an ended one
 * the icon and both colours come from a table, so callers only choose the status.
 */
import type { ReactNode } from 'react'
import { CheckIcon } from '@phosphor-icons/react/Check'
import { ProhibitIcon } from '@phosphor-icons/react/Prohibit'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '~/ui/icon.ts'
import { iconSizeStyles, textColorStyles, type TextColor } from '~/ui/scales.ts'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'

export type ChatStepStatus = 'running' | 'success' | 'error' | 'cancelled'

/**
 * `tone` colours the icon and `color` the text: a success marks just its icon, while an error
 * marks both. The `Record` type makes a new status fail to compile until it has an entry here.
 */
const ENDED: Record<Exclude<ChatStepStatus, 'running'>, { Icon: IconGlyph; tone: TextColor; color: TextColor }> = {
  success: { Icon: CheckIcon, tone: 'success', color: 'textSecondary' },
  error: { Icon: WarningCircleIcon, tone: 'danger', color: 'danger' },
  cancelled: { Icon: ProhibitIcon, tone: 'textTertiary', color: 'textTertiary' },
}

/** One thing that the assistant does or has done. */
export function ChatStepRow({ status, children }: { status: ChatStepStatus; children: ReactNode }) {
  // Null stands for a running step. Its text then falls back to the same colour that a success
  // has, so the text doesn't change colour when the step succeeds.
  const ended = status === 'running' ? null : ENDED[status]
  return (
    <div {...stylex.props(styles.row)}>
      <span {...stylex.props(styles.icon)}>
        {ended ? (
          <ended.Icon aria-hidden {...stylex.props(iconSizeStyles.sm, textColorStyles[ended.tone])} />
        ) : (
          <Spinner aria-hidden width={14} height={14} />
        )}
      </span>
      <Text variant="body3" color={ended?.color ?? 'textSecondary'} style={styles.text}>
        {children}
      </Text>
    </div>
  )
}

const styles = stylex.create({
  row: { display: 'flex', gap: spacing.md },
  // As high as the first line, to whose middle it belongs.
  icon: { display: 'flex', alignItems: 'center', flexShrink: 0, height: 19 },
  text: { minWidth: 0, overflowWrap: 'anywhere' },
})
