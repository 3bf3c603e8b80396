import * as stylex from '@stylexjs/stylex'

export const taskRowWidths = stylex.defineConsts({
  /** Beside the open chat, say, the title would have no room left next to the rest. A compact row has less of that. */
  below560: '@container full-task-row (width < 560px)',
  from560: '@container task-row (width >= 560px)',
  from850: '@container task-row (width >= 850px)',
})
