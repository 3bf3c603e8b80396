import type { Node } from '@milkdown/prose/model'
import type { DocListKind, DocUnit } from './docNodes.ts'

export interface PlacedUnit extends DocUnit {
  /** Just before the node. */
  from: number
  to: number
}

export const isList = ({ type }: Node): boolean => type.name === 'bullet_list' || type.name === 'ordered_list'

/** Paragraphs that hold nothing to read aren't stored. */
export const isEmptyParagraph = (node: Node): boolean =>
  node.type.name === 'paragraph' &&
  node.children.every((child) => (child.isText ? !/\S/.test(child.text!) : child.type.name === 'hardbreak'))

const known = new WeakMap<Node, PlacedUnit[]>()

/** The document's units in order. Asked several times for each key press, and read once. */
export function unitsOf(doc: Node): PlacedUnit[] {
  const read = known.get(doc)
  if (read) return read
  const units: PlacedUnit[] = []
  const add = (list: DocListKind | null, node: Node, from: number) =>
    units.push({ list, node, from, to: from + node.nodeSize })
  doc.forEach((node, position) => {
    if (isList(node)) node.forEach((item, offset) => add(node.type.name as DocListKind, item, position + 1 + offset))
    else if (!isEmptyParagraph(node)) add(null, node, position)
  })
  known.set(doc, units)
  return units
}
