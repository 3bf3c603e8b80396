import type { MilkdownPlugin } from '@milkdown/ctx'
import { emphasisSchema, inlineCodeSchema } from '@milkdown/preset-commonmark'
import { strikethroughSchema } from '@milkdown/preset-gfm'
import { markRule } from '@milkdown/prose'
import { toggleMark } from '@milkdown/prose/commands'
import { Plugin } from '@milkdown/prose/state'
import { $command, $inputRule, $prose, $useKeymap } from '@milkdown/utils'

/** "2 * 3 * 4" is arithmetic, so the stars have to touch the words between them and nothing before. */
const emphasis = $inputRule((ctx) =>
  markRule(/(?<![*\p{L}\p{N}])\*(?!\s)([^*]*[^*\s])\*$/u, emphasisSchema.type(ctx), {
    getAttr: () => ({ marker: '*' }),
  }),
)

const strikethrough = $inputRule((ctx) => markRule(/(?<![\w:/])~~(.+?)~~$/, strikethroughSchema.type(ctx)))

export const toggleCodeCommand = $command('ToggleCode', (ctx) => () => toggleMark(inlineCodeSchema.type(ctx)))

const codeKey = $useKeymap('toggleCodeKeymap', {
  ToggleCode: { shortcuts: 'Mod-e', priority: 60, command: (ctx) => toggleMark(inlineCodeSchema.type(ctx)) },
})

/** Code that was begun goes on while one writes. */
const inlineCode = inlineCodeSchema.extendSchema((previous) => (ctx) => ({ ...previous(ctx), inclusive: true }))

/** What is typed where the caret was put behind code is no part of it. */
const leaveCode = $prose(
  (ctx) =>
    new Plugin({
      appendTransaction(transactions, _, { selection, tr }) {
        const code = inlineCodeSchema.type(ctx)
        const { nodeBefore, nodeAfter } = selection.$from
        const isBehind = code.isInSet(nodeBefore?.marks ?? []) && !code.isInSet(nodeAfter?.marks ?? [])
        const isPut = transactions.every(
          (each) => each.selectionSet && !each.docChanged && !each.getMeta('composition'),
        )
        return selection.empty && isBehind && isPut ? tr.removeStoredMark(code) : null
      },
    }),
)

export const typedMarks: MilkdownPlugin[] = [
  emphasis,
  strikethrough,
  inlineCode,
  toggleCodeCommand,
  codeKey,
  leaveCode,
].flat()
