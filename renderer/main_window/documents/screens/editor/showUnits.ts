import { Fragment, type Node } from '@milkdown/prose/model'
import type { EditorState, Transaction } from '@milkdown/prose/state'
import { longestInOrder } from '~/ui/markdown/editor/longestInOrder.ts'
import { isList, showOthers } from '~/ui/markdown/editor/showOthers.ts'
import { unitsToEditorNodes, type DocUnit } from './docNodes.ts'
import { isEmptyParagraph, unitsOf } from './docUnits.ts'

/** Makes the document hold these units. The empty paragraphs, which aren't stored, stay where they are. */
export function showUnits(state: EditorState, units: readonly DocUnit[], isFocused: boolean): Transaction {
  const { doc } = state
  const nodes = topLevelNodes(doc, units, isFocused || unitsOf(doc).length > 0)
  const next = doc.copy(Fragment.from(nodes.length > 0 ? nodes : doc.type.schema.nodes.paragraph!.create()))
  return showOthers(state, next, isFocused)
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
