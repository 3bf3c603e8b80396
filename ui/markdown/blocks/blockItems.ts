/*
 * Lists the blocks that a menu can offer, each with an id, an icon and a function of the Milkdown
 * context. Most of them wrap a ProseMirror command with `run`, which looks up the view only when
 * the item is chosen, so the list can be built before there is an editor. The upload items open a
 * file chooser instead and finish once a file is picked. `labelled` adds the names in the current
 * language as the last step.
 */
import { editorViewCtx } from '@milkdown/core'
import type { Ctx } from '@milkdown/ctx'
import { createTable } from '@milkdown/preset-gfm'
import { TextSelection, type Command } from '@milkdown/prose/state'
import { CaretRightIcon } from '@phosphor-icons/react/CaretRight'
import { CheckSquareIcon } from '@phosphor-icons/react/CheckSquare'
import { CodeBlockIcon } from '@phosphor-icons/react/CodeBlock'
import { ImageIcon } from '@phosphor-icons/react/Image'
import { InfoIcon } from '@phosphor-icons/react/Info'
import { ListBulletsIcon } from '@phosphor-icons/react/ListBullets'
import { ListNumbersIcon } from '@phosphor-icons/react/ListNumbers'
import { MinusIcon } from '@phosphor-icons/react/Minus'
import { PaperclipIcon } from '@phosphor-icons/react/Paperclip'
import { QuotesIcon } from '@phosphor-icons/react/Quotes'
import { TableIcon } from '@phosphor-icons/react/Table'
import { TextHOneIcon } from '@phosphor-icons/react/TextHOne'
import { TextHThreeIcon } from '@phosphor-icons/react/TextHThree'
import { TextHTwoIcon } from '@phosphor-icons/react/TextHTwo'
import { TextTIcon } from '@phosphor-icons/react/TextT'
import type { IconGlyph } from '../../icon.ts'
import type { BlockId, BlockLabels } from '../blockLabels.ts'
import { uploadAndInsert } from '../editor/embedFile.ts'
import { insertRule } from '../editor/rules.ts'
import { setList, setTextblock, wrapBlocks } from '../editor/turnInto.ts'
import type { BlockMenuItem, UploadAttachment } from '../editorProps.ts'

type BlockItem = { id: BlockId; Icon: IconGlyph; run: (ctx: Ctx) => void }

/** Runs a command on the editor as it is now. */
export const run = (create: (ctx: Ctx) => Command) => (ctx: Ctx) => {
  // The slash menu deletes the typed filter just before it runs an item, so a state taken any
  // earlier would no longer match the document.
  const view = ctx.get(editorViewCtx)
  // The command's result is dropped: one that doesn't apply changes nothing and says nothing.
  create(ctx)(view.state, view.dispatch, view)
}

const insertTable = run((ctx) => (state, dispatch) => {
  const tr = state.tr.replaceSelectionWith(createTable(ctx, 3, 3))
  // The old start doesn't have to fit the changed document, so it is mapped through the
  // replacement first. The `-1` keeps it to the left of content inserted right at that point.
  const start = tr.mapping.map(state.selection.from, -1)
  // A ProseMirror command may be called without `dispatch` just to ask whether it applies, and
  // then nothing is sent.
  dispatch?.(tr.setSelection(TextSelection.near(tr.doc.resolve(start), 1)).scrollIntoView())
  return true
})

export const BLOCK_ITEMS: BlockItem[] = [
  { id: 'text', Icon: TextTIcon, run: run(() => setTextblock('paragraph')) },
  { id: 'h1', Icon: TextHOneIcon, run: run(() => setTextblock('heading', { level: 1 })) },
  { id: 'h2', Icon: TextHTwoIcon, run: run(() => setTextblock('heading', { level: 2 })) },
  { id: 'h3', Icon: TextHThreeIcon, run: run(() => setTextblock('heading', { level: 3 })) },
  { id: 'bullet', Icon: ListBulletsIcon, run: run(() => setList('bullet')) },
  { id: 'ordered', Icon: ListNumbersIcon, run: run(() => setList('ordered')) },
  { id: 'todo', Icon: CheckSquareIcon, run: run(() => setList('todo')) },
  { id: 'quote', Icon: QuotesIcon, run: run(() => wrapBlocks('blockquote')) },
  { id: 'callout', Icon: InfoIcon, run: run(() => wrapBlocks('callout')) },
  { id: 'toggle', Icon: CaretRightIcon, run: run(() => wrapBlocks('toggle')) },
  { id: 'code', Icon: CodeBlockIcon, run: run(() => setTextblock('code_block')) },
  { id: 'divider', Icon: MinusIcon, run: run(() => insertRule) },
  { id: 'table', Icon: TableIcon, run: insertTable },
]

/**
 * The input is never added to the page; it lives only to open the chooser and to report the
 * choice.
 */
const chooseAndUpload = (upload: UploadAttachment, accept: string) => (ctx: Ctx) => {
  const chooser = document.createElement('input')
  chooser.type = 'file'
  chooser.accept = accept
  chooser.addEventListener('change', () => {
    // With no file chosen, `file` is undefined and nothing is uploaded. If there are several, only
    // the first is taken.
    const [file] = chooser.files ?? []
    if (file) void uploadAndInsert(ctx.get(editorViewCtx), upload, file)
  })
  // Browsers open a chooser only in answer to a user's action, so this has to run directly within
  // the click or key press, with nothing awaited before it.
  chooser.click()
}

export const uploadBlockItems = (upload: UploadAttachment): BlockItem[] => [
  { id: 'image', Icon: ImageIcon, run: chooseAndUpload(upload, 'image/*') },
  { id: 'file', Icon: PaperclipIcon, run: chooseAndUpload(upload, '') },
]

/**
 * Each item is copied, so the shared `BLOCK_ITEMS` stays free of labels and can serve several
 * languages.
 */
export const labelled = (items: BlockItem[], labels: BlockLabels): BlockMenuItem[] =>
  items.map((item) => ({ ...item, label: labels.blocks[item.id] }))
