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
  anchors: '3',
  cards: '4',
  header: '5',
})
