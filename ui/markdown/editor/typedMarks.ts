import type { MilkdownPlugin } from '@milkdown/ctx'
import { emphasisSchema, inlineCodeSchema } from '@milkdown/preset-commonmark'
import { strikethroughSchema } from '@milkdown/preset-gfm'
import { markRule } from '@milkdown/prose'
import { toggleMark } from '@milkdown/prose/commands'
import { Plugin } from '@milkdown/prose/state'
import { $command, $inputRule, $prose, $useKeymap } from '@milkdown/utils'

/** "2 * 3 * 4" is arithmetic, so the stars have to touch the words between them and nothing before. */
const emphasis = $inputRule((ctx) =>
  markRule(/(?:^|[^*\p{L}\p{N}])\*(?!\s)([^*]*[^*\s])\*$/u, emphasisSchema.type(ctx), {
    getAttr: () => ({ marker: '*' }),
    updateCaptured: ({ fullMatch, start }) =>
      fullMatch.startsWith('*') ? {} : { fullMatch: fullMatch.slice(1), start: start + 1 },
  }),
)

const strikethrough = $inputRule((ctx) => markRule(/(?<![\w:/])~~(.+?)~~$/, strikethroughSchema.type(ctx)))

export const toggleCodeCommand = $command('ToggleCode', (ctx) => () => toggleMark(inlineCodeSchema.type(ctx)))

const codeKey = $useKeymap('toggleCodeKeymap', {
  ToggleCode: { shortcuts: 'Mod-e', priority: 60, command: (ctx) => toggleMark(inlineCodeSchema.type(ctx)) },
})

/** What is typed behind code is no part of it, unless it was begun without a selection and the caret is still there. */
const goOnWithCode = $prose(
  (ctx) =>
    new Plugin({
      appendTransaction(transactions, { storedMarks }, { selection, tr }) {
        const code = inlineCodeSchema.type(ctx).isInSet(storedMarks ?? [])
        const isTyped = transactions.some(({ docChanged }) => docChanged)
        return isTyped && code?.isInSet(selection.$from.nodeBefore?.marks ?? []) ? tr.addStoredMark(code) : null
      },
    }),
)

export const typedMarks: MilkdownPlugin[] = [emphasis, strikethrough, toggleCodeCommand, codeKey, goOnWithCode].flat()
