import { InputRule } from '@milkdown/prose/inputrules'
import { findWrapping } from '@milkdown/prose/transform'
import { $inputRule } from '@milkdown/utils'

/** `[]` and a space begin a to-do, without the dash that markdown wants before them. */
export const typeTodo = $inputRule(
  () =>
    new InputRule(/^\[([ x]?)\]\s$/, (state, [, mark], start, end) => {
      const { list_item: item } = state.schema.nodes
      if (state.doc.resolve(start).node(-1).type === item) return null
      const tr = state.tr.delete(start, end)
      const range = tr.doc.resolve(start).blockRange()
      const wrapping = range && findWrapping(range, item!, { checked: mark === 'x' })
      return wrapping ? tr.wrap(range, wrapping) : null
    }),
)
