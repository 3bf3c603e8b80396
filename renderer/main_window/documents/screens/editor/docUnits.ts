import type { Node } from '@milkdown/prose/model'
import { isList } from '~/ui/markdown/editor/showOthers.ts'
import type { DocListKind, DocUnit } from './docNodes.ts'

export interface PlacedUnit extends DocUnit {
  /** Just before the node. */
  from: number
  to: number
}

/** Paragraphs that hold nothing to read aren't stored. */
export const isEmptyParagraph = (node: Node): boolean =>
  node.type.name === 'paragraph' &&
  node.children.every((child) => (child.isText ? !/\S/.test(child.text!) : child.type.name === 'hardbreak'))

/** The units of each document and of each node in it: most of a long one is the same after a key press. */
const known = new WeakMap<Node, readonly DocUnit[]>()

function remember(node: Node, read: () => DocUnit[]): readonly DocUnit[] {
  const last = known.get(node)
  if (last) return last
  const units = read()
  known.set(node, units)
  return units
}

const unitsIn = (node: Node): readonly DocUnit[] =>
  remember(node, () => {
    if (isList(node)) return node.children.map((item) => ({ list: node.type.name as DocListKind, node: item }))
    return isEmptyParagraph(node) ? [] : [{ list: null, node }]
  })

/** The document's units in order. */
export const unitsOf = (doc: Node): readonly DocUnit[] =>
  remember(doc, () => doc.children.flatMap((node) => unitsIn(node)))

export function placedUnitsOf(doc: Node): PlacedUnit[] {
  const units: PlacedUnit[] = []
  doc.forEach((node, position) => {
    let from = isList(node) ? position + 1 : position
    for (const unit of unitsIn(node)) {
      const to = from + unit.node.nodeSize
      units.push({ ...unit, from, to })
      from = to
    }
  })
  return units
}
