/*
 * Turns layout props into the props of a flex div. `boxProps` parts them from the ordinary div
 * props, so that they don't land in the DOM, and looks up a style for those that are set. An unset
 * prop yields `undefined`, which StyleX skips.
 */
import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import {
  alignItemsStyles,
  gapStyles,
  justifyContentStyles,
  paddingBlockStyles,
  paddingBottomStyles,
  paddingInlineEndStyles,
  paddingInlineStartStyles,
  paddingInlineStyles,
  paddingTopStyles,
  radiusStyles,
  type CrossAxis,
  type MainAxis,
  type RadiusScale,
  type SpacingScale,
  type Styled,
} from '../scales.ts'

export type BoxProps = Styled<ComponentPropsWithRef<'div'>> & {
  gap?: SpacingScale
  align?: CrossAxis
  justify?: MainAxis
  wrap?: boolean
  /** Takes the space that its parent has left, and may become smaller than its content. */
  fill?: 'horizontal' | 'vertical'
  paddingInline?: SpacingScale
  paddingBlock?: SpacingScale
  paddingInlineStart?: SpacingScale
  paddingInlineEnd?: SpacingScale
  paddingBlockStart?: SpacingScale
  paddingBlockEnd?: SpacingScale
  borderRadius?: RadiusScale
}

/**
 * One side may differ from its axis: `paddingInline="md"` with `paddingInlineEnd="xs"` gives 8px
 * at the start and 4px at the end. The caller's `style` stands last, so it overrides what the
 * layout props chose.
 */
export function boxProps(direction: 'row' | 'column', props: BoxProps) {
  const {
    gap,
    align,
    justify,
    wrap,
    fill,
    paddingInline,
    paddingBlock,
    paddingInlineStart,
    paddingInlineEnd,
    paddingBlockStart,
    paddingBlockEnd,
    borderRadius,
    style,
    ...others
  } = props
  return {
    ...others,
    ...stylex.props(
      styles[direction],
      wrap && styles.wrap,
      fill && styles[fill],
      gap && gapStyles[gap],
      align && alignItemsStyles[align],
      justify && justifyContentStyles[justify],
      paddingInline && paddingInlineStyles[paddingInline],
      paddingBlock && paddingBlockStyles[paddingBlock],
      paddingInlineStart && paddingInlineStartStyles[paddingInlineStart],
      paddingInlineEnd && paddingInlineEndStyles[paddingInlineEnd],
      paddingBlockStart && paddingTopStyles[paddingBlockStart],
      paddingBlockEnd && paddingBottomStyles[paddingBlockEnd],
      borderRadius && radiusStyles[borderRadius],
      style,
    ),
  }
}

/**
 * A flex item doesn't shrink below its content by default; the zero minimum of `horizontal` and
 * `vertical` lifts that, or a long text inside couldn't be cut.
 */
const styles = stylex.create({
  row: { display: 'flex', flexDirection: 'row' },
  column: { display: 'flex', flexDirection: 'column' },
  wrap: { flexWrap: 'wrap' },
  horizontal: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0 },
  vertical: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minHeight: 0 },
})
