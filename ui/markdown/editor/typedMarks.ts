import type { MilkdownPlugin } from '@milkdown/ctx'
import { emphasisSchema } from '@milkdown/preset-commonmark'
import { strikethroughSchema } from '@milkdown/preset-gfm'
import { markRule } from '@milkdown/prose'
import { $inputRule } from '@milkdown/utils'

/** "2 * 3 * 4" is arithmetic, so the stars have to touch the words between them and nothing before. */
const emphasis = $inputRule((ctx) =>
  markRule(/(?:^|[^*\p{L}\p{N}])\*(?!\s)([^*]*[^*\s])\*$/u, emphasisSchema.type(ctx), {
    getAttr: () => ({ marker: '*' }),
    updateCaptured: ({ fullMatch, start }) =>
      fullMatch.startsWith('*') ? {} : { fullMatch: fullMatch.slice(1), start: start + 1 },
  }),
)

const strikethrough = $inputRule((ctx) => markRule(/(?<![\w:/])~~(.+?)~~$/, strikethroughSchema.type(ctx)))

export const typedMarks: MilkdownPlugin[] = [emphasis, strikethrough]
