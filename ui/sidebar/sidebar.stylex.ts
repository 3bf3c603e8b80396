import * as stylex from '@stylexjs/stylex'

export const sidebarSizes = stylex.defineConsts({
  openWidth: '260px',
  railWidth: '54px',
  rowHeight: '32px',
  nestedRowHeight: '28px',
  action: '20px',
  /** Entries stand in the middle of the rail, and keep that place when the sidebar is open. */
  inset: '11px',
})
