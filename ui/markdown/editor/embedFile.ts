import { Plugin, TextSelection } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import { $prose } from '@milkdown/utils'
import { filesOf } from '../../clipboard/filesOf.ts'
import { openToggle } from '../blocks/nodeViews.ts'
import type { UploadAttachment } from '../editorProps.ts'

/** Replaces the selection with an image or a file card; where there are no cards, with a link. */
export function insertEmbeddedFile(view: EditorView, url: string, name: string, image: boolean): void {
  const { nodes, marks } = view.state.schema
  const node = image
    ? nodes.image!.create({ src: url, alt: name })
    : (nodes.file?.create({ url, name }) ?? view.state.schema.text(name, [marks.link!.create({ href: url })]))
  view.dispatch(view.state.tr.replaceSelectionWith(node, false).scrollIntoView())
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
  if (!state.selection.empty && (state.doc !== doc || !state.selection.eq(selection))) {
    view.dispatch(state.tr.setSelection(TextSelection.near(state.selection.$to, -1)))
  }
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
              view.dispatch(tr.setSelection(TextSelection.near(tr.doc.resolve(place.pos))))
            }
            for (const file of files) void uploadAndInsert(view, upload, file)
            return true
          },
        },
      }),
  )
