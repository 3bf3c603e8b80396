/*
 * Holds the StyleX styles for the table, its rows and its cells. Rows react to data attributes in
 * the DOM, `data-selected` and `data-popup-open`, so neighbours can join and a row can stay lit
 * without any React state shared between them. Where two styles set the same property, the one
 * passed later to `stylex.props` wins, so the order of the calls in the components matters.
 */
import * as stylex from '@stylexjs/stylex'
import { colors, motion, radii, spacing } from '../tokens.stylex'

export const tableStyles = stylex.create({
  table: { width: '100%', color: colors.textPrimary },
  header: {
    paddingBottom: spacing.xs,
    marginBottom: spacing.xs,
    borderBottomWidth: 1,
    borderBottomStyle: 'solid',
    borderBottomColor: colors.borderSubtle,
  },
  empty: {
    display: 'flex',
    flexDirection: 'column',
    alignItems: 'center',
    paddingBlock: spacing.xl4,
    color: colors.textTertiary,
    textAlign: 'center',
  },
})

// The selectors see rows wherever pages have wrapped them in components of their own.
const belowSelected = ':is([data-selected] + [data-selected])'
/**
 * Matches a selected row whose next sibling is selected too. With rows 3, 4 and 5 selected, 3
 * keeps its round top corners, 4 is square all over and 5 keeps its round bottom corners. The rows
 * must be direct siblings in the DOM.
 */
const aboveSelected = ':is([data-selected]:has(+ [data-selected]))'
/**
 * Keeps the hover colour on a row while a menu or list opened from it is up, even when the pointer
 * has moved off into the popup.
 */
const popupOpen = ':is([data-popup-open], :has([data-popup-open]))'

/**
 * `selected` comes after `enabled` in `TableRow` and replaces its whole background, hover
 * included, so a selected row does not change under the pointer. `joinTop` and `joinBottom`
 * replace the corner rules of `body` in the same way.
 */
export const rowStyles = stylex.create({
  row: (columns: string) => ({
    display: 'grid',
    gridTemplateColumns: columns,
    alignItems: 'center',
    columnGap: spacing.lg,
    paddingInline: spacing.md,
  }),
  header: { paddingBlock: spacing.xs },
  body: {
    // What stands around the table comes into view with its edge.
    scrollMarginInline: spacing.xl,
    paddingBlock: spacing.sm,
    borderTopLeftRadius: { default: radii.md, [belowSelected]: 0 },
    borderTopRightRadius: { default: radii.md, [belowSelected]: 0 },
    borderBottomLeftRadius: { default: radii.md, [aboveSelected]: 0 },
    borderBottomRightRadius: { default: radii.md, [aboveSelected]: 0 },
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    outlineOffset: -1,
    transitionProperty: 'background-color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  enabled: {
    backgroundColor: { default: 'transparent', ':hover': colors.bgSurfaceHover, [popupOpen]: colors.bgSurfaceHover },
  },
  selected: { backgroundColor: colors.bgActive },
  joinTop: { borderTopLeftRadius: 0, borderTopRightRadius: 0 },
  joinBottom: { borderBottomLeftRadius: 0, borderBottomRightRadius: 0 },
})

/**
 * `minWidth: 0` lets a cell shrink below the width of its text, without which long text would
 * widen the column and never be cut. `columnHeader` must follow `cell`, as it undoes the clipping
 * for the sort button, which reaches past the cell's edge by its negative margin.
 */
export const cellStyles = stylex.create({
  cell: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.sm,
    minWidth: 0,
    overflow: 'clip',
    // The focus ring of a button in it.
    overflowClipMargin: 3,
    whiteSpace: 'nowrap',
    textOverflow: 'ellipsis',
  },
  link: {
    width: '100%',
    height: '100%',
    color: 'inherit',
    textDecorationLine: 'none',
    borderRadius: radii.sm,
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    outlineOffset: -1,
  },
  columnHeader: { color: colors.textTertiary, overflow: 'visible' },
  sort: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.xs,
    minWidth: 0,
    paddingBlock: spacing.half,
    paddingInline: spacing.xs,
    // Its text lines up with the cells below it.
    marginInline: `calc(-1 * ${spacing.xs})`,
    borderWidth: 0,
    borderRadius: radii.sm,
    backgroundColor: 'transparent',
    color: { default: colors.textTertiary, ':hover': colors.textPrimary },
    cursor: 'pointer',
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    transitionProperty: 'color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
})
