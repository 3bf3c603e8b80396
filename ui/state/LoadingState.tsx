import { useId, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Spinner } from '../spinner/Spinner.tsx'
import { colors, spacing } from '../tokens.stylex'
import { stateStyles } from './look.ts'
import { StateDescription, StateRoot, type StateRootProps } from './StateParts.tsx'

export type LoadingStateProps = Omit<StateRootProps, 'children'> & {
  label?: ReactNode
  /** As high as a line of text, for what often turns out to be no more than that. */
  inline?: boolean
}

/** Tab stops at it: its content takes the focus over, and quick hands don't pass by what isn't there yet. */
export function LoadingState({ label, inline = false, style, ...others }: LoadingStateProps) {
  const labelId = useId()
  return (
    <StateRoot
      role="status"
      aria-live="polite"
      tabIndex={0}
      aria-labelledby={label ? labelId : undefined}
      {...others}
      style={[styles.root, inline && styles.inline, style]}
    >
      {/* The view itself is the status; with a label the spinner would only be read out twice. */}
      <Spinner width={inline ? 16 : 24} height={inline ? 16 : 24} role="img" aria-hidden={label ? true : undefined} />
      {label && <StateDescription id={labelId}>{label}</StateDescription>}
    </StateRoot>
  )
}

export function PageLoadingState({ label }: { label?: ReactNode }) {
  return (
    <div {...stylex.props(stateStyles.page)}>
      <LoadingState label={label} fill />
    </div>
  )
}

const styles = stylex.create({
  root: {
    gap: spacing.md,
    color: colors.textTertiary,
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    outlineOffset: -1,
  },
  inline: { flexDirection: 'row', justifyContent: 'flex-start', padding: 0 },
})
