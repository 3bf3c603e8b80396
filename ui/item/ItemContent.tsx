import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Style } from '../scales.ts'
import { spacing } from '../tokens.stylex'

export type ItemContentProps = Omit<ComponentPropsWithRef<'div'>, 'style' | 'className'> & { style?: Style }

export function ItemContent({ style, ...others }: ItemContentProps) {
  return <div {...others} {...stylex.props(styles.content, style)} />
}

const styles = stylex.create({
  content: { display: 'flex', flexDirection: 'column', flexGrow: 1, flexShrink: 1, gap: spacing.half, minWidth: 0 },
})
