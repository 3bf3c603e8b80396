import type { Node } from '@milkdown/prose/model'
import { Selection } from '@milkdown/prose/state'
import type { EditorView, NodeView, NodeViewConstructor } from '@milkdown/prose/view'
import { typesetFormula } from '../view/formula.ts'
import { goBehind } from './selectedNodes.ts'

/** Shows a formula typeset, and its source in a field while it is selected. */
class FormulaView implements NodeView {
  readonly dom: HTMLElement
  private readonly shown = document.createElement('span')
  private readonly source = document.createElement('textarea')

  private node: Node
  /** What Escape brings back. */
  private before = ''
  private readonly view: EditorView
  private readonly getPosition: () => number | undefined

  constructor(node: Node, view: EditorView, getPosition: () => number | undefined) {
    this.node = node
    this.view = view
    this.getPosition = getPosition
    this.dom = document.createElement(node.isInline ? 'span' : 'div')
    this.dom.className = node.isInline ? 'md-formula' : 'md-formula-block'
    this.source.className = 'md-formula-source'
    this.source.rows = 1
    this.source.spellcheck = false
    this.source.hidden = true
    // The page may be left at any moment, so nothing waits until the field is.
    this.source.addEventListener('input', this.store)
    this.source.addEventListener('blur', this.close)
    this.source.addEventListener('keydown', this.leaveByKey)
    // One that is selected already may have been left.
    this.dom.addEventListener('click', this.open)
    this.dom.append(this.shown, this.source)
    this.show()
  }

  update(node: Node) {
    if (node.type !== this.node.type) return false
    const isNew = node.attrs.value !== this.node.attrs.value
    this.node = node
    if (isNew) this.show()
    return true
  }

  selectNode() {
    this.dom.classList.add('ProseMirror-selectednode')
    // A text that begins with a formula has it selected before anybody has come to it.
    if (this.view.hasFocus()) this.open()
  }

  deselectNode() {
    this.dom.classList.remove('ProseMirror-selectednode')
    this.close()
  }

  stopEvent(event: Event) {
    return event.target === this.source
  }

  ignoreMutation() {
    return true
  }

  private show() {
    const { value } = this.node.attrs
    this.shown.textContent = value || '…'
    if (value === '') return
    typesetFormula(value, this.node.isBlock).then(
      (html) => {
        if (value === this.node.attrs.value) this.shown.innerHTML = html
      },
      // One that can't be set stays as it is written.
      () => {},
    )
  }

  private readonly open = () => {
    if (!this.view.editable || !this.source.hidden) return
    this.before = this.node.attrs.value
    this.source.value = this.before
    this.source.hidden = false
    // The editor is about to take the focus with its own selection.
    requestAnimationFrame(() => this.source.focus())
  }

  private readonly close = () => {
    this.source.hidden = true
  }

  private readonly store = () => {
    const position = this.getPosition()
    const value = this.source.value.trim()
    if (position === undefined || value === this.node.attrs.value) return
    this.view.dispatch(this.view.state.tr.setNodeAttribute(position, 'value', value))
  }

  private readonly leaveByKey = (event: KeyboardEvent) => {
    if (event.isComposing || !(event.key === 'Escape' || (event.key === 'Enter' && !event.shiftKey))) return
    event.preventDefault()
    if (event.key === 'Escape') {
      this.source.value = this.before
      this.store()
    }
    this.close()
    const position = this.getPosition()
    if (position !== undefined) {
      const { tr } = this.view.state
      const end = position + this.node.nodeSize
      const below = event.key === 'Escape' && Selection.findFrom(tr.doc.resolve(end), 1, true)
      this.view.dispatch(below ? tr.setSelection(below) : goBehind(tr, this.node, end))
    }
    this.view.focus()
  }
}

export const formulaView: NodeViewConstructor = (node, view, getPosition) => new FormulaView(node, view, getPosition)
