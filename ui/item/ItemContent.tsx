/*
 * Stacks an item's texts in a column that takes the free width. Without `minWidth: 0` it couldn't
 * get narrower than its text, and nothing would be cut.
 */
import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { spacing } from '../tokens.stylex'

export type ItemContentProps = Styled<ComponentPropsWithRef<'div'>>

export function ItemContent({ style, ...others }: ItemContentProps) {
  return <div {...others} {...stylex.props(styles.content, style)} />
}

const styles = stylex.create({
  content: { display: 'flex', flexDirection: 'column', flexGrow: 1, flexShrink: 1, gap: spacing.half, minWidth: 0 },
})
