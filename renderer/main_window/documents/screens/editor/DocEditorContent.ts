import { editorViewCtx, serializerCtx, type Editor } from '@milkdown/core'
import { Fragment, type Node } from '@milkdown/prose/model'
import { Plugin, Selection } from '@milkdown/prose/state'
import { DecorationSet, type Decoration, type EditorView } from '@milkdown/prose/view'
import type { DocBlock } from '~/api/index.ts'
import { forgetUndo } from '~/ui/markdown/editor/ownUndo.ts'
import { readCaret, settled } from '~/ui/markdown/editor/settled.ts'
import { blockIdsKey, docBlockIdsPlugin, type BlockIds } from './blockIds.ts'
import { decorationsKey, docDecorationsPlugin } from './docDecorations.ts'
import { blocksToUnits, type DocListKind, type DocUnit } from './docNodes.ts'
import { placedUnitsOf, unitsOf, type PlacedUnit } from './docUnits.ts'
import { showUnits } from './showUnits.ts'
import { UnitText } from './UnitText.ts'

/** A document's text in one editor, as units that belong to blocks. */
export class DocEditorContent {
  private readonly editor: Editor
  /** Also writes after the editor has gone. */
  private readonly serialize: (doc: Node) => string
  private readonly texts = new WeakMap<Node, { list: DocListKind | null; text: UnitText }>()
  private showing = false

  /** `onChange` hears of what the user changes, not of what is shown. */
  constructor(editor: Editor, onChange?: () => void) {
    this.editor = editor
    this.serialize = editor.action((ctx) => ctx.get(serializerCtx))
    const watcher = new Plugin({
      view: () => ({
        update: ({ state }, before) => {
          if (state.doc !== before.doc && !this.showing) onChange?.()
        },
      }),
    })
    const { view } = this
    const plugins = [...view.state.plugins, docDecorationsPlugin(), docBlockIdsPlugin(), watcher]
    view.updateState(view.state.reconfigure({ plugins }))
  }

  private get view(): EditorView {
    return this.editor.action((ctx) => ctx.get(editorViewCtx))
  }

  decorate(decorations: Decoration[]): void {
    const { tr, doc } = this.view.state
    this.view.dispatch(tr.setMeta(decorationsKey, DecorationSet.create(doc, decorations)))
  }

  /** None while something else has the focus. */
  selection(): { anchor: number; head: number } | null {
    const { view } = this
    if (!view.hasFocus()) return null
    const { anchor, head } = view.state.selection
    return { anchor, head }
  }

  /** Puts the caret behind everything when the height is below the text; true if so. */
  focusBelow(y: number): boolean {
    const { view } = this
    if (!view.editable || y < view.dom.getBoundingClientRect().bottom) return false
    const { tr, doc, schema } = view.state
    if (doc.lastChild!.type.name !== 'paragraph') tr.insert(doc.content.size, schema.nodes.paragraph!.create())
    view.dispatch(tr.setSelection(Selection.atEnd(tr.doc)).scrollIntoView())
    view.focus()
    return true
  }

  units(): readonly DocUnit[] {
    return unitsOf(this.view.state.doc)
  }

  placedUnits(): PlacedUnit[] {
    return placedUnitsOf(this.view.state.doc)
  }

  blockIds(): BlockIds {
    return blockIdsKey.getState(this.view.state)!
  }

  /** By the units' order; one without an id isn't stored yet. */
  setBlockIds(ids: BlockIds): void {
    const known: BlockIds = this.units().map((_, index) => ids[index])
    this.view.dispatch(this.view.state.tr.setMeta(blockIdsKey, known))
  }

  blockUnits(blocks: readonly DocBlock[]): DocUnit[] {
    return blocksToUnits(this.view.state.schema, blocks)
  }

  /** The same one for the same node in the same kind of list. */
  unitText(unit: DocUnit): UnitText {
    const { list, node } = unit
    const known = this.texts.get(node)
    if (known?.list === list) return known.text
    const text = new UnitText(unit, () => {
      const { nodes } = node.type.schema
      const content = list ? nodes[list]!.create({ spread: false }, node) : node
      // A hard space at its start keeps "> a" from being a quote.
      return this.serialize(nodes.doc!.create(null, Fragment.from(content))).trimEnd()
    })
    this.texts.set(node, { list, text })
    return text
  }

  show(units: readonly DocUnit[]): void {
    const { view } = this
    readCaret()
    const tr = showUnits(view.state, units, view.hasFocus())
    if (!tr.docChanged) return
    this.showing = true
    try {
      view.dispatch(tr)
    } finally {
      this.showing = false
    }
  }

  forgetUndo(): void {
    this.view.dispatch(forgetUndo(this.view.state))
  }

  settled(): Promise<void> {
    return settled(this.view)
  }
}
