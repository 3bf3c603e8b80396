import type { Node, Schema } from '@milkdown/prose/model'
import { NodeSelection, Plugin, Selection } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import { $prose } from '@milkdown/utils'
import { filesOf } from '../../clipboard/filesOf.ts'
import { openToggle } from '../blocks/nodeViews.ts'
import type { EmbeddedFile, UploadAttachment } from '../editorProps.ts'
import { goBehind, goBelow } from './selectedNodes.ts'

/** Headings and tables hold nothing but text: what else is put into them goes below. Null everywhere else. */
export function endOfTextOnly($place: Selection['$from']): number | null {
  for (let depth = 1; depth <= $place.depth; depth++) {
    if (['heading', 'table'].includes($place.node(depth).type.name)) return $place.after(depth)
  }
  return null
}

/** An image or a file card; where there are no cards, a link. */
function createNode(schema: Schema, { url, name }: EmbeddedFile, image: boolean): Node {
  const { image: picture, file } = schema.nodes
  if (image) return picture!.create({ src: url, alt: name })
  return file?.create({ url, name }) ?? schema.text(name, [schema.marks.link!.create({ href: url })])
}

/** Replaces the selection. */
export function insertEmbeddedFile(view: EditorView, url: string, name: string, image: boolean): void {
  const { tr, schema } = view.state
  const node = createNode(schema, { url, name }, image)
  const below = endOfTextOnly(tr.selection.$from)
  if (below !== null) goBelow(tr, below)
  tr.replaceSelectionWith(node, false)
  // Writing goes on behind it, and what is put in next doesn't take its place.
  tr.doc.descendants((each, position) => {
    if (each === node) goBehind(tr, node, position + node.nodeSize)
  })
  view.dispatch(tr)
  // In the title of a folded toggle the file goes below it, out of sight.
  const { $from } = view.state.selection
  for (let depth = $from.depth; depth > 0; depth--) openToggle(view, $from.before(depth))
}

const isEmbedded = (block: Node | null) => block?.type.name === 'file' || block?.firstChild?.type.name === 'image'

/** Puts a file below what is being written or selected, which stays as it is, and below those that are there already. */
function insertBelow({ state, dispatch }: EditorView, node: Node): void {
  const { doc, tr, schema } = state
  const { $to } = state.selection
  let place = endOfTextOnly($to) ?? ($to.parent.isTextblock ? $to.after() : $to.pos)
  while (isEmbedded(doc.nodeAt(place))) place += doc.nodeAt(place)!.nodeSize
  dispatch(tr.insert(place, node.isInline ? schema.nodes.paragraph!.create(null, node) : node))
}

/** Uploads a file and puts it where the caret is by then. Who has gone on writing goes on, and the file goes below. */
export async function uploadAndInsert(view: EditorView, upload: UploadAttachment, file: File): Promise<void> {
  const { doc, selection } = view.state
  // Whoever uploads tells the user about a failure.
  const stored = await upload(file).catch(() => null)
  if (!stored || view.isDestroyed) return
  const { state } = view
  const { $to, empty } = state.selection
  const isImage = file.type.startsWith('image/')
  const hasMoved = state.doc !== doc || !state.selection.eq(selection)
  if (hasMoved && (!empty || $to.parent.textContent)) insertBelow(view, createNode(state.schema, stored, isImage))
  else insertEmbeddedFile(view, stored.url, stored.name, isImage)
}

/** Uploads pasted and dropped files. */
export const fileDropPastePlugin = (upload: UploadAttachment) =>
  $prose(
    () =>
      new Plugin({
        props: {
          handleDOMEvents: {
            // Before anything else: into selected cells an empty text would be pasted.
            paste(view, event) {
              const files = filesOf(event.clipboardData)
              if (!view.editable || files.length === 0) return false
              event.preventDefault()
              for (const file of files) void uploadAndInsert(view, upload, file)
              return true
            },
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
