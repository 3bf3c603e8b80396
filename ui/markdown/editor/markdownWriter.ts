import { remarkGFMPlugin } from '@milkdown/preset-gfm'
import { remarkStringifyOptionsCtx } from '@milkdown/core'
import type { Ctx, SliceType } from '@milkdown/ctx'

type WriterOptions = typeof remarkStringifyOptionsCtx extends SliceType<infer Options, string> ? Options : never
export type WriterHandler = NonNullable<NonNullable<WriterOptions['handlers']>['text']>
type Writer = Parameters<WriterHandler>[2]
type TextNode = { value: string }
type ParentNode = { type: string; children: unknown[] }

/** A space at the end of a line means nothing, unless it is all there is: then it holds an empty item together. */
const text: WriterHandler = (node: TextNode, parent: ParentNode | undefined, state: Writer, info) => {
  const siblings = parent?.children ?? []
  const isLast = siblings.at(-1) === node && (parent?.type === 'paragraph' || parent?.type === 'heading')
  const value = isLast && node.value.trim() !== '' ? node.value.trimEnd() : node.value
  return state.safe(value, info)
}

/** Without an empty line the blocks after HTML or a table would be read as part of it. */
const separateBlocksInItems = (left: { type: string }, right: { type: string }, parent: { type: string }) =>
  parent.type === 'listItem' && !(left.type === 'paragraph' && right.type === 'list') ? 1 : undefined

/** Milkdown's own writers forget to escape some texts; those of the markdown library don't. */
export function configureMarkdown(ctx: Ctx, handlers: Record<string, WriterHandler>): void {
  ctx.set(remarkStringifyOptionsCtx, { handlers: { text, ...handlers }, join: [separateBlocksInItems] })
  ctx.set(remarkGFMPlugin.options.key, { singleTilde: false })
}
