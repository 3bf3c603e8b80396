/*
 * Wraps steps in a collapsible whose state follows the work until the user opens or closes it.
 * From then on the user's choice holds for as long as the component stays mounted.
 */
import { useState, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Collapsible, CollapsiblePanel, CollapsibleTrigger } from '~/ui/collapsible/Collapsible.tsx'
import { typographyStyles } from '~/ui/scales.ts'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { colors, spacing } from '~/ui/tokens.stylex'

export interface ChatStepsDisclosureProps {
  label: ReactNode
  working?: boolean
  /** Leaves it to the user to unfold it, for a place above what they read. */
  folded?: boolean
  /**
   * Not mounted while the panel is closed, so state inside the steps is lost on folding.
   */
  children: ReactNode
}

/** Unfolds while the assistant works and folds when it is done, until the user decides. */
export function ChatStepsDisclosure({ label, working = false, folded = false, children }: ChatStepsDisclosureProps) {
  // Undefined means that the user hasn't chosen, and only then does `working && !folded` count.
  // Without a choice, it is open while working and closes at the end; a choice of false keeps it
  // closed even while working, because `??` lets false stand.
  const [chosen, setChosen] = useState<boolean>()
  return (
    <Collapsible open={chosen ?? (working && !folded)} onOpenChange={setChosen}>
      <CollapsibleTrigger variant="inline" style={[typographyStyles.label3, styles.trigger]}>
        <span {...stylex.props(styles.label)}>
          {working && <Spinner aria-hidden width={14} height={14} />}
          {label}
        </span>
      </CollapsibleTrigger>
      <CollapsiblePanel flush keepMounted={false}>
        <div {...stylex.props(styles.steps)}>{children}</div>
      </CollapsiblePanel>
    </Collapsible>
  )
}

const styles = stylex.create({
  trigger: {
    maxWidth: '100%',
    paddingBlock: spacing.xs,
    marginInlineStart: -3,
    color: { default: colors.textTertiary, ':hover': colors.textSecondary },
    backgroundColor: 'transparent',
  },
  label: { display: 'flex', alignItems: 'center', gap: spacing.sm },
  steps: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.sm,
    paddingBlock: spacing.xs,
    paddingInlineStart: 22,
  },
})
