import * as stylex from '@stylexjs/stylex'

/** How high above the window's end what floats there keeps off the places where one writes. */
export const floatingRoom = stylex.defineConsts({
  /** In the corner, which the chat's panel shares. */
  corner: 'max(anchor(--writing-ground top, 0px), anchor(--panel-writing-ground top, 0px))',
  page: 'anchor(--writing-ground top, 0px)',
})
