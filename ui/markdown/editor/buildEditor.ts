/*
 * Puts together a Milkdown editor from the document model, undo, commands, paste handling, keys
 * and node views, and returns it before it is created. The config callback runs during creation
 * and fills the context that the plugins read: the root element, the first text, the view options,
 * the link callback, the writer and the keys. What differs from one editor to the next comes in
 * through the options; the caller's own plugins are added last.
 */
import { defaultValueCtx, Editor, editorViewOptionsCtx, rootCtx } from '@milkdown/core'
import type { MilkdownPlugin } from '@milkdown/ctx'
import { history } from '@milkdown/plugin-history'
import { dropCursor } from '@milkdown/prose/dropcursor'
import { gapCursor } from '@milkdown/prose/gapcursor'
import { $prose, $view } from '@milkdown/utils'
import { listItemSchema } from '@milkdown/preset-commonmark'
import { blockWriters } from '../blocks/blockWriters.ts'
import { codeColors } from './codeColors.ts'
import { codeBlockView } from './diagramView.ts'
import { formatBlockCommand } from './formatActions.ts'
import { configureKeys, editorKeys } from './keys.ts'
import { askForLink, askForLinkCommand, toggleLinkToCommand } from './linkCommands.ts'
import { imageLinks } from './imageLinks.ts'
import { layoutPieces } from './layoutPieces.ts'
import { listItemView } from './listItemView.ts'
import { markdownModel } from './markdownModel.ts'
import { configureMarkdown } from './markdownWriter.ts'
import { ownUndo } from './ownUndo.ts'
import { pasteHtml } from './pasteHtml.ts'
import { pasteMarkdown } from './pasteMarkdown.ts'
import { pasteTables } from './pasteTables.ts'
import { placeholderMark } from './placeholder.ts'
import { keepSelectedNodes } from './selectedNodes.ts'
import { leaveByTab } from './toolKeys.ts'

type EditorOptions = {
  root: HTMLElement
  /**
   * Read once, as the first content. Later texts come in through setMarkdown and showMarkdown of
   * the handle.
   */
  markdown: string
  isEditable: boolean
  imagesAsLinks?: boolean
  onAskForLink: (current: string) => void
  plugins: MilkdownPlugin[]
}

/** Below the caret the button that sends the text stays in view. */
const room = { top: 5, right: 5, bottom: 80, left: 5 }

/** An editor that isn't created yet. */
export function buildEditor({
  root,
  markdown,
  isEditable,
  imagesAsLinks = false,
  onAskForLink,
  plugins,
}: EditorOptions): Editor {
  return Editor.make()
    .config((ctx) => {
      ctx.set(rootCtx, root)
      ctx.set(defaultValueCtx, markdown)
      // The function keeps answering with the isEditable given here. The threshold says how near
      // the edge the caret may come before the view scrolls, the margin how much room is left
      // after that: 80 pixels at the bottom, 5 elsewhere.
      ctx.set(editorViewOptionsCtx, { editable: () => isEditable, scrollThreshold: room, scrollMargin: room })
      // This fills the entry that the askForLink plugin brings, so the plugin has to stay in the
      // list below.
      ctx.set(askForLink.key, onAskForLink)
      configureMarkdown(ctx, blockWriters)
      configureKeys(ctx)
    })
    .use(markdownModel)
    .use(layoutPieces)
    .use(history)
    .use(ownUndo)
    .use([
      askForLink,
      askForLinkCommand,
      toggleLinkToCommand,
      formatBlockCommand,
      pasteHtml,
      pasteMarkdown,
      pasteTables,
      keepSelectedNodes,
      leaveByTab,
    ])
    .use(editorKeys)
    .use([$view(listItemSchema.node, () => listItemView), codeBlockView, codeColors])
    .use(imagesAsLinks ? [imageLinks] : [])
    .use([$prose(() => dropCursor({ color: false, class: 'md-drop' })), $prose(gapCursor)])
    .use(placeholderMark)
    .use(plugins)
}
