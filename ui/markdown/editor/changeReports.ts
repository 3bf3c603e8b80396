import type { Node } from '@milkdown/prose/model'
import { Plugin, PluginKey, type EditorState } from '@milkdown/prose/state'
import type { EditorView } from '@milkdown/prose/view'
import { $prose } from '@milkdown/utils'
import type { TextSelectionInfo } from '../editorProps.ts'

const REPORT_DELAY_MS = 200

/** Holds the document as the last change of the user left it; what others change comes without undo. */
const key = new PluginKey<Node>('tavrinhq-md-changes')

/** Tells of changes 200 ms after the last one, and at once when the text is left. */
export class ChangeReporter {
  private timer: ReturnType<typeof setTimeout> | undefined
  private view: EditorView | undefined
  private reported: Node | undefined

  private readonly report: (doc: Node) => void

  constructor(report: (doc: Node) => void) {
    this.report = report
  }

  readonly plugin = $prose(
    () =>
      new Plugin<Node>({
        key,
        state: {
          init: (_, { doc }) => doc,
          apply: (tr, doc) => (tr.docChanged && tr.getMeta('addToHistory') !== false ? tr.doc : doc),
        },
        props: {
          handleDOMEvents: {
            focusout: () => {
              this.flush()
              return false
            },
          },
        },
        view: (view) => {
          this.view = view
          this.reported = view.state.doc
          return {
            update: (_, before) => {
              if (key.getState(view.state) === key.getState(before)) {
                // Whoever shows what others have written knows it: typing the old text again is a change.
                if (this.timer === undefined) this.reported = view.state.doc
                return
              }
              clearTimeout(this.timer)
              this.timer = setTimeout(this.flush, REPORT_DELAY_MS)
            },
            destroy: () => clearTimeout(this.timer),
          }
        },
      }),
  )

  readonly flush = () => {
    if (this.timer === undefined || !this.view) return
    clearTimeout(this.timer)
    this.timer = undefined
    const { doc } = this.view.state
    if (this.reported?.eq(doc)) return
    this.reported = doc
    this.report(doc)
  }
}

/** Tells of every change of the selection, and of the text around it. */
export const selectionReports = (report: (selection: TextSelectionInfo | null) => void) =>
  $prose(
    () =>
      new Plugin({
        view: () => ({
          update: ({ state }, before) => {
            const { selection } = state
            if (selection.eq(before.selection) && selection.$from.parent === before.selection.$from.parent) return
            report(textSelection(state))
          },
        }),
      }),
  )

function textSelection({ selection }: EditorState): TextSelectionInfo | null {
  const { $from, $to } = selection
  const { parent } = $from
  if (!$from.sameParent($to) || !parent.isTextblock || parent.type.spec.code) return null
  return {
    text: parent.textBetween(0, parent.content.size, undefined, '\ufffc'),
    start: $from.parentOffset,
    end: $to.parentOffset,
  }
}
