/*
 * Draws a div that `boxProps` lays out as a flex row.
 */
import { boxProps, type BoxProps } from './box.ts'

export type RowProps = BoxProps

export function Row(props: RowProps) {
  return <div {...boxProps('row', props)} />
}
