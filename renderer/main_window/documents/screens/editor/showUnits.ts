import { Fragment, Slice, type Node } from '@milkdown/prose/model'
import { TextSelection, type EditorState, type Transaction } from '@milkdown/prose/state'
import { ReplaceStep } from '@milkdown/prose/transform'
import { contentDifference } from '~/ui/markdown/editor/contentDifference.ts'
import { longestInOrder } from '../longestInOrder.ts'
import { unitsToEditorNodes, type DocUnit } from './docNodes.ts'
import { isEmptyParagraph, isList, unitsOf } from './docUnits.ts'

/**
 * Makes the document hold these units in one step, which the user can't undo. What stays the same keeps its nodes; the
 * caret stays where it is, and so do the empty paragraphs that aren't stored.
 */
export function showUnits(state: EditorState, units: readonly DocUnit[], isFocused: boolean): Transaction {
  const { doc, selection } = state
  const createLine = () => doc.type.schema.nodes.paragraph!.create()
  const nodes = topLevelNodes(doc, units, isFocused || unitsOf(doc).length > 0)
  const next = doc.copy(Fragment.from(nodes.length > 0 ? nodes : createLine()))
  let { tr } = state
  const fits = findDifferences(doc, next, 0).every((step) => !tr.maybeStep(step).failed)
  if (!fits || !tr.doc.eq(next)) tr = state.tr.replace(0, doc.content.size, new Slice(next.content, 0, 0))
  if (!tr.docChanged) return tr
  if (selection instanceof TextSelection) {
    // Whoever was writing in a block that is gone goes on in a line of their own, not in somebody else's.
    const place = tr.mapping.map(selection.head, -1)
    if (isFocused && tr.doc.resolve(place).depth === 0) tr.insert(place, createLine())
    // What others write at the caret comes to stand behind it.
    const map = (position: number) => tr.doc.resolve(tr.mapping.map(position, -1))
    tr.setSelection(TextSelection.between(map(selection.anchor), map(selection.head)))
  }
  return tr.setMeta('addToHistory', false)
}

/** Each empty paragraph stays behind the unit that it follows. */
function topLevelNodes(doc: Node, units: readonly DocUnit[], keepsEmpty: boolean): Node[] {
  const { schema } = doc.type
  const empty = keepsEmpty ? emptyParagraphs(doc, units) : new Map<number, Node[]>()
  const nodes = [...(empty.get(-1) ?? [])]
  let start = 0
  units.forEach((_, index) => {
    const behind = empty.get(index)
    if (!behind && index < units.length - 1) return
    nodes.push(...unitsToEditorNodes(schema, units.slice(start, index + 1)), ...(behind ?? []))
    start = index + 1
  })
  return reuseLists(doc, nodes)
}

/** The document's empty paragraphs by the index of the unit that they will follow. */
function emptyParagraphs(doc: Node, units: readonly DocUnit[]): Map<number, Node[]> {
  const places = new Map(units.map(({ node }, index) => [node, index]))
  const present = unitsOf(doc)
  const next = present.map(({ node }) => places.get(node))
  const kept = longestInOrder(next)
  const empty = new Map<number, Node[]>()
  let count = 0
  let passed = 0
  doc.forEach((node) => {
    if (!isEmptyParagraph(node)) {
      count += isList(node) ? node.childCount : 1
      while (passed < kept.length && kept[passed]! < count) passed++
      return
    }
    // Between two units that stay, others may have changed, added or removed some.
    const last = passed > 0 ? kept[passed - 1]! : -1
    const follows = (last < 0 ? -1 : next[last]!) + (count - 1 - last)
    const limit = passed < kept.length ? next[kept[passed]!]! : units.length
    const place = Math.min(follows, limit - 1)
    empty.set(place, [...(empty.get(place) ?? []), node])
  })
  return empty
}

/** A list whose items are the same is the same list. */
function reuseLists(doc: Node, nodes: Node[]): Node[] {
  const lists = new Map(doc.children.filter(isList).map((list) => [list.firstChild, list]))
  return nodes.map((node) => {
    const known = isList(node) && lists.get(node.firstChild)
    const isSame =
      known && known.type === node.type && known.childCount === node.childCount && hasSameChildren(known, node)
    return isSame ? known : node
  })
}

const hasSameChildren = (a: Node, b: Node) => a.children.every((child, index) => child === b.child(index))

/** The steps from one to the other, the last in the document first, so that each finds its place. */
function findDifferences(before: Node, after: Node, start: number): ReplaceStep[] {
  const places = new Map(after.children.map((node, index) => [node, index]))
  const kept = longestInOrder(before.children.map((node) => places.get(node)))
  const steps: ReplaceStep[] = []
  const old = { index: 0, offset: 0 }
  const next = { index: 0, offset: 0 }
  for (const index of [...kept, before.childCount]) {
    const end = index < before.childCount ? places.get(before.child(index))! : after.childCount
    const removed = before.children.slice(old.index, index)
    const inserted = after.children.slice(next.index, end)
    steps.push(...replaceNodes(removed, inserted, start + old.offset, after, next.offset))
    old.offset += sizeOf(removed) + (before.maybeChild(index)?.nodeSize ?? 0)
    next.offset += sizeOf(inserted) + (after.maybeChild(end)?.nodeSize ?? 0)
    old.index = index + 1
    next.index = end + 1
  }
  return steps.toReversed()
}

const sizeOf = (nodes: Node[]) => nodes.reduce((size, { nodeSize }) => size + nodeSize, 0)

function replaceNodes(removed: Node[], inserted: Node[], place: number, after: Node, offset: number): ReplaceStep[] {
  const [list] = removed
  const [nextList] = inserted
  if (removed.length === 1 && inserted.length === 1 && isList(list!) && list!.sameMarkup(nextList!)) {
    return findDifferences(list!, nextList!, place + 1).toReversed()
  }
  const range = contentDifference(Fragment.from(removed), Fragment.from(inserted))
  if (!range) return []
  const slice = after.slice(offset + range.start, offset + range.endAfter)
  return [new ReplaceStep(place + range.start, place + range.end, slice)]
}
