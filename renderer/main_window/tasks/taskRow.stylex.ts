import * as stylex from '@stylexjs/stylex'

export const taskRowWidths = stylex.defineConsts({
  /** Beside the open chat, say, the title would have no room left next to the rest. A compact row has less of that. */
  below640: '@container full-task-row (width < 640px)',
  from640: '@container task-row (width >= 640px)',
  from850: '@container task-row (width >= 850px)',
})
