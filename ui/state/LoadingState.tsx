import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Spinner } from '../spinner/Spinner.tsx'
import { colors, spacing } from '../tokens.stylex'
import { stateStyles } from './look.ts'
import { StateDescription, StateRoot, type StateRootProps } from './StateParts.tsx'

export type LoadingStateProps = Omit<StateRootProps, 'children'> & { label?: ReactNode }

export function LoadingState({ label, style, ...others }: LoadingStateProps) {
  return (
    <StateRoot role="status" aria-live="polite" {...others} style={[styles.root, style]}>
      {/* The view itself is the status; with a label the spinner would only be read out twice. */}
      <Spinner width={24} height={24} role="img" aria-hidden={label ? true : undefined} />
      {label && <StateDescription>{label}</StateDescription>}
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

const styles = stylex.create({ root: { gap: spacing.md, color: colors.textTertiary } })
