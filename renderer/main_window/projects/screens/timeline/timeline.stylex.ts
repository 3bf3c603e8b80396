import * as stylex from '@stylexjs/stylex'

export const timelineSizes = stylex.defineConsts({
  rowHeight: '72px',
  headerHeight: '48px',
  cardColumn: '248px',
  wideCardColumn: '320px',
})

/** What covers what inside a timeline, lowest first. */
export const timelineLayers = stylex.defineConsts({
  bars: '1',
  relations: '2',
  cards: '3',
  header: '4',
})
