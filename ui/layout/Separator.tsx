/*
 * Draws a line one pixel thick: the orientation goes to the Base UI separator and also picks the
 * style of the same name.
 */
import { Separator as BaseSeparator } from '@base-ui/react/separator'
import * as stylex from '@stylexjs/stylex'
import type { Styled } from '../scales.ts'
import { colors } from '../tokens.stylex'

export type SeparatorProps = Styled<BaseSeparator.Props>

export function Separator({ orientation = 'horizontal', style, ...others }: SeparatorProps) {
  return (
    <BaseSeparator orientation={orientation} {...others} {...stylex.props(styles.line, styles[orientation], style)} />
  )
}

/**
 * A vertical line has no height of its own and stretches to that of the flex row around it.
 */
const styles = stylex.create({
  line: { flexShrink: 0, backgroundColor: colors.divider },
  horizontal: { height: 1, width: '100%' },
  vertical: { width: 1, alignSelf: 'stretch' },
})
