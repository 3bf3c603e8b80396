import * as stylex from '@stylexjs/stylex'
import { colors, contentWidths } from '~/ui/tokens.stylex'
import { timelineSizes } from './timeline.stylex'

export const ROW_HEIGHT = Number.parseFloat(timelineSizes.rowHeight)
export const HEADER_HEIGHT = Number.parseFloat(timelineSizes.headerHeight)

export const cardColumnStyles = stylex.create({
  width: {
    boxSizing: 'border-box',
    flexShrink: 0,
    width: { default: timelineSizes.cardColumn, [contentWidths.from600]: timelineSizes.wideCardColumn },
  },
  /** Stays at the edge of what is visible, and covers the days behind it. */
  sticky: { position: 'sticky', left: 0, backgroundColor: colors.bgBase },
})
