import * as stylex from '@stylexjs/stylex'
import type { ComponentPropsWithRef } from 'react'
import type { Styled } from '../scales.ts'
import { spacing } from '../tokens.stylex'

export type ItemGroupProps = Styled<ComponentPropsWithRef<'div'>>

export function ItemGroup({ style, ...others }: ItemGroupProps) {
  return <div role="list" {...others} {...stylex.props(styles.group, style)} />
}

const styles = stylex.create({
  group: { display: 'flex', flexDirection: 'column', gap: spacing.sm, width: '100%' },
})
