/*
 * Draws a div that `boxProps` lays out as a flex column.
 */
import { boxProps, type BoxProps } from './box.ts'

export type ColumnProps = BoxProps

export function Column(props: ColumnProps) {
  return <div {...boxProps('column', props)} />
}
