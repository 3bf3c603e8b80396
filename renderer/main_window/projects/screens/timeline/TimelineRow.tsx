/*
 * Sets an item's card in a column of fixed width beside its bar, and reports when the pointer or
 * the focus comes into the row. The card's cell lies on a higher layer than bars and relation
 * lines, which pass beneath it.
 */
import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { timelineLayers, timelineSizes } from './timeline.stylex'
import { cardColumnStyles } from './timelineLayout.ts'

export interface TimelineRowProps {
  card: ReactNode
  /**
   * Focus bubbles in React, so moving by keyboard to anything inside the row calls this too.
   * Without it the card has no hover colour, as in the footer row.
   */
  onEnter?: () => void
  /** Right under the header, which covers whatever stands out above the row. */
  first?: boolean
  /** The bar. */
  children?: ReactNode
}

export const TimelineRow = ({ card, onEnter, first = false, children }: TimelineRowProps) => (
  // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- only marks the row
  <div role="listitem" onPointerEnter={onEnter} onFocus={onEnter} {...stylex.props(styles.row, first && styles.first)}>
    <div {...stylex.props(cardColumnStyles.width, cardColumnStyles.sticky, styles.cell)}>
      <div {...stylex.props(styles.content, onEnter && styles.hoverable)}>{card}</div>
    </div>
    {children}
  </div>
)

/**
 * Keeps the card highlighted while a popup opened from it is showing, even once the pointer has
 * left the row.
 */
const popupOpen = ':is(:has([data-popup-open]))'

const styles = stylex.create({
  row: { position: 'relative', display: 'flex', flexShrink: 0, height: timelineSizes.rowHeight },
  first: { '--bar-hint-top': '1px' },
  cell: {
    zIndex: timelineLayers.cards,
    display: 'flex',
    alignItems: 'center',
    padding: spacing.md,
    color: colors.textTertiary,
  },
  content: {
    display: 'flex',
    alignItems: 'center',
    flexGrow: 1,
    gap: spacing.xs,
    minWidth: 0,
    paddingBlock: spacing.md,
    paddingInline: spacing.xl,
    borderRadius: radii.md,
  },
  hoverable: {
    backgroundColor: { default: 'transparent', [popupOpen]: colors.bgSurfaceHover, ':hover': colors.bgSurfaceHover },
  },
})
