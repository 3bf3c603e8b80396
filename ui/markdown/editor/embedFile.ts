import { NodeSelection, Plugin, Selection, type Transaction } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import { $prose } from '@milkdown/utils'
import { filesOf } from '../../clipboard/filesOf.ts'
import { openToggle } from '../blocks/nodeViews.ts'
import type { UploadAttachment } from '../editorProps.ts'
import { goBehind, goBelow, leaveSelected } from './selectedNodes.ts'

/** Headings and tables hold nothing but text: what else is put into them goes below. */
function leaveTextOnly(tr: Transaction): Transaction {
  const { $from } = tr.selection
  for (let depth = 1; depth <= $from.depth; depth++) {
    if (['heading', 'table'].includes($from.node(depth).type.name)) return goBelow(tr, $from.after(depth))
  }
  return tr
}

/** Replaces the selection with an image or a file card; where there are no cards, with a link. */
export function insertEmbeddedFile(view: EditorView, url: string, name: string, image: boolean): void {
  const { nodes, marks } = view.state.schema
  const node = image
    ? nodes.image!.create({ src: url, alt: name })
    : (nodes.file?.create({ url, name }) ?? view.state.schema.text(name, [marks.link!.create({ href: url })]))
  const tr = leaveTextOnly(view.state.tr).replaceSelectionWith(node, false)
  // Writing goes on behind it, and what is put in next doesn't take its place.
  tr.doc.descendants((each, position) => {
    if (each === node) goBehind(tr, node, position + node.nodeSize)
  })
  view.dispatch(tr)
  // In the title of a folded toggle the file goes below it, out of sight.
  const { $from } = view.state.selection
  for (let depth = $from.depth; depth > 0; depth--) openToggle(view, $from.before(depth))
}

/** Uploads a file and puts it where the caret is by then. Text selected in the meantime stays. */
export async function uploadAndInsert(view: EditorView, upload: UploadAttachment, file: File): Promise<void> {
  const { doc, selection } = view.state
  // Whoever uploads tells the user about a failure.
  const stored = await upload(file).catch(() => null)
  if (!stored || view.isDestroyed) return
  const { state } = view
  const isNew = !state.selection.empty && (state.doc !== doc || !state.selection.eq(selection))
  if (isNew && !leaveSelected(view)) view.dispatch(state.tr.setSelection(Selection.near(state.selection.$to, -1)))
  insertEmbeddedFile(view, stored.url, stored.name, file.type.startsWith('image/'))
}

/** Uploads pasted and dropped files. */
export const fileDropPastePlugin = (upload: UploadAttachment) =>
  $prose(
    () =>
      new Plugin({
        props: {
          handlePaste(view, event) {
            const files = filesOf(event.clipboardData)
            if (!view.editable || files.length === 0) return false
            for (const file of files) void uploadAndInsert(view, upload, file)
            return true
          },
          handleDrop(view, event, _slice, isMove) {
            const files = filesOf(event.dataTransfer)
            if (!view.editable || files.length === 0 || isMove) return false
            event.preventDefault()
            const place = view.posAtCoords({ left: event.clientX, top: event.clientY })
            if (place) {
              const { tr } = view.state
              const at = Selection.near(tr.doc.resolve(place.pos), -1)
              const isNode = at instanceof NodeSelection
              // Words that it is dropped onto stay together.
              view.dispatch(isNode ? goBehind(tr, at.node, at.to) : goBehind(tr, at.$to.parent, at.$to.after()))
            }
            view.focus()
            for (const file of files) void uploadAndInsert(view, upload, file)
            return true
          },
        },
      }),
  )
