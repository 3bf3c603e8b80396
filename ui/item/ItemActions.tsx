/*
 * Holds the controls at the end of an item: the automatic margin pushes them there, and as they
 * don't shrink, a long title has to give way.
 */
import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { colors, spacing } from '../tokens.stylex'

export type ItemActionsProps = Styled<ComponentPropsWithRef<'div'>>

export function ItemActions({ style, ...others }: ItemActionsProps) {
  return <div {...others} {...stylex.props(styles.actions, style)} />
}

const styles = stylex.create({
  actions: {
    display: 'inline-flex',
    alignItems: 'center',
    flexShrink: 0,
    gap: spacing.xs,
    marginInlineStart: 'auto',
    color: colors.textTertiary,
  },
})
