import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { spacing } from '../tokens.stylex'
import { OptionalTooltip } from '../tooltip/OptionalTooltip.tsx'
import { Field, FieldError, type FieldProps } from './Field.tsx'

export type ChipRowProps = Styled<ComponentPropsWithRef<'div'>>

/** The chips of a form side by side. */
export function ChipRow({ style, ...others }: ChipRowProps) {
  return <div {...others} {...stylex.props(styles.row, style)} />
}

export type ChipFieldProps = FieldProps & {
  /** Says in a tooltip what the chip is for. */
  hint?: string
}

/** Gives a chip a field's name and shows the field's error under it. */
export function ChipField({ hint, children, ...others }: ChipFieldProps) {
  return (
    <Field {...others}>
      <OptionalTooltip content={hint}>{children}</OptionalTooltip>
      <FieldError />
    </Field>
  )
}

const styles = stylex.create({
  row: { display: 'flex', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm, minWidth: 0 },
})
