/*
 * Shows the quieter text of an item, cut on one line unless `numberOfLines` is given.
 */
import type { ComponentPropsWithRef } from 'react'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Styled } from '../scales.ts'
import { truncateStyles } from '../text/truncate.ts'
import { colors } from '../tokens.stylex'

export type ItemDescriptionProps = Styled<ComponentPropsWithRef<'p'>> & {
  /**
   * Only `undefined` means the single line; a number, such as 2, goes to `truncateStyles.lines` as
   * it is.
   */
  numberOfLines?: number
}

export function ItemDescription({ numberOfLines, style, ...others }: ItemDescriptionProps) {
  return (
    <p
      {...others}
      {...stylex.props(
        typographyStyles.body3,
        styles.description,
        numberOfLines === undefined ? truncateStyles.line : truncateStyles.lines(numberOfLines),
        style,
      )}
    />
  )
}

const styles = stylex.create({ description: { color: colors.textTertiary } })
