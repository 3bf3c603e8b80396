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
    this.source.addEventListener('blur', this.commit)
    this.source.addEventListener('keydown', this.leaveByKey)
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
    if (!this.view.editable || !this.source.hidden) return
    this.source.value = this.node.attrs.value
    this.source.hidden = false
    // The editor is about to take the focus with its own selection.
    requestAnimationFrame(() => this.source.focus())
  }

  deselectNode() {
    this.dom.classList.remove('ProseMirror-selectednode')
    this.commit()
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
    void typesetFormula(value, this.node.isBlock).then((html) => {
      if (value !== '' && value === this.node.attrs.value) this.shown.innerHTML = html
    })
  }

  private readonly commit = () => {
    if (this.source.hidden) return
    this.source.hidden = true
    const position = this.getPosition()
    const value = this.source.value.trim()
    if (position === undefined || value === this.node.attrs.value) return
    this.view.dispatch(this.view.state.tr.setNodeAttribute(position, 'value', value))
  }

  private readonly leaveByKey = (event: KeyboardEvent) => {
    if (event.isComposing || !(event.key === 'Escape' || (event.key === 'Enter' && !event.shiftKey))) return
    event.preventDefault()
    if (event.key === 'Escape') this.source.value = this.node.attrs.value
    this.commit()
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
