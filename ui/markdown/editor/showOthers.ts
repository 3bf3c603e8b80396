import { Fragment, Slice, type Node } from '@milkdown/prose/model'
import { TextSelection, type EditorState, type Selection, type Transaction } from '@milkdown/prose/state'
import { ReplaceAroundStep, ReplaceStep, type Step } from '@milkdown/prose/transform'
import { contentDifference } from './contentDifference.ts'
import { longestInOrder } from './longestInOrder.ts'

export const isList = ({ type }: Node): boolean => type.name === 'bullet_list' || type.name === 'ordered_list'

/**
 * Shows what others have made of the document, in one step that the user can't undo. Nodes that stand in both stay, and
 * the caret stays where it is.
 */
export function showOthers(state: EditorState, next: Node, isFocused: boolean): Transaction {
  const { doc, selection } = state
  let { tr } = state
  const fits = findDifferences(doc, next, 0).every((step) => !tr.maybeStep(step).failed)
  if (!fits || !tr.doc.eq(next)) tr = state.tr.replace(0, doc.content.size, new Slice(next.content, 0, 0))
  if (!tr.docChanged) return tr
  if (selection instanceof TextSelection) {
    // Whoever was writing in a block that is gone goes on in a line of their own, not in somebody else's.
    const place = mapCaret(tr, selection.head)
    if (isFocused && tr.doc.resolve(place).depth === 0) tr.insert(place, doc.type.schema.nodes.paragraph!.create())
    // What others write at the caret comes to stand behind it.
    const map = (position: number) => tr.doc.resolve(mapCaret(tr, position))
    tr.setSelection(TextSelection.between(map(selection.anchor), map(selection.head)))
    // No stored text has the blank after which the next word is about to follow.
    if (isFocused && endsWithBlank(selection) && isAtEnd(tr.selection) && !endsWithBlank(tr.selection)) {
      tr.insertText(' ')
    }
  }
  return tr.setMeta('addToHistory', false)
}

const isAtEnd = ({ empty, $head }: Selection) =>
  empty && $head.parentOffset === $head.parent.content.size && $head.parentOffset > 0

const endsWithBlank = (selection: Selection) => isAtEnd(selection) && /\s$/.test(selection.$head.parent.textContent)

/** At the end of what others have replaced it stays in its own paragraph, though theirs may have followed there. */
function mapCaret(tr: Transaction, position: number): number {
  const { pos, deletedBefore } = tr.mapping.mapResult(position, -1)
  const before = tr.before.resolve(position)
  const start = tr.doc.resolve(tr.mapping.map(before.start(), -1))
  if (deletedBefore && start.parent.isTextblock) return Math.min(pos, start.end())
  const { depth, nodeAfter: next } = tr.doc.resolve(pos)
  // Only what stood in front of one's words has gone, and they are a block of their own now.
  const isRest = depth === 0 && next?.textContent && before.parent.textContent.trimEnd().endsWith(next.textContent)
  return isRest ? pos + 1 + Math.max(0, next.content.size + before.parentOffset - before.parent.content.size) : pos
}

/** The same content, with the nodes of the other document where it has equal ones. */
export function withNodesOf(known: Node, next: Node): Node {
  const left = [...known.children]
  const take = (node: Node) => {
    const index = left.findIndex((other) => other.eq(node))
    return index < 0 ? undefined : left.splice(index, 1)[0]
  }
  const same = next.children.map(take)
  const children = next.children.map((node, index) => {
    if (same[index] || !isList(node)) return same[index] ?? node
    // A list that goes on has items that stay.
    const list = left.find((other) => other.sameMarkup(node))
    return list ? withNodesOf(list, node) : node
  })
  return next.copy(Fragment.from(children))
}

/** The steps from one to the other, the last in the document first, so that each finds its place. */
function findDifferences(before: Node, after: Node, start: number): Step[] {
  const places = new Map(after.children.map((node, index) => [node, index]))
  const kept = longestInOrder(before.children.map((node) => places.get(node)))
  const steps: Step[] = []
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

function replaceNodes(removed: Node[], inserted: Node[], place: number, after: Node, offset: number): Step[] {
  if (removed.length > 1 && removed.length === inserted.length) {
    // Each has been changed by itself, and what stands between two changes stays.
    return removed.flatMap((node, index) => {
      const [start, next] = [sizeOf(removed.slice(0, index)), sizeOf(inserted.slice(0, index))]
      return replaceNodes([node], [inserted[index]!], place + start, after, offset + next)
    })
  }
  const [node] = removed
  const [nextNode] = inserted
  const isOne = removed.length === 1 && inserted.length === 1
  if (isOne && isList(node!) && node!.sameMarkup(nextNode!)) {
    return findDifferences(node!, nextNode!, place + 1).toReversed()
  }
  const replace = (from: Fragment, to: Fragment, start: number, next: number) => {
    const range = contentDifference(from, to)
    if (!range) return []
    return [
      new ReplaceStep(start + range.start, start + range.end, after.slice(next + range.start, next + range.endAfter)),
    ]
  }
  if (isOne && !node!.sameMarkup(nextNode!)) {
    // A paragraph that becomes a heading or an item, or a to-do that is ticked, stays the one that somebody writes in.
    const [around, nextAround] = [wrappersOf(node!), wrappersOf(nextNode!)]
    const [content, nextContent] = [around.at(-1)!.content, nextAround.at(-1)!.content]
    if (hasSharedEnd(content, nextContent)) {
      const steps = replace(content, nextContent, place + nextAround.length, offset + nextAround.length)
      return [...steps, wrap(place, node!.nodeSize, around.length, nextAround)]
    }
  }
  return replace(Fragment.from(removed), Fragment.from(inserted), place, offset)
}

/** A node and those in it that stand around all of its content. */
const wrappersOf = (node: Node): Node[] =>
  node.childCount === 1 && !node.isTextblock && !node.firstChild!.isLeaf
    ? [node, ...wrappersOf(node.firstChild!)]
    : [node]

function hasSharedEnd(content: Fragment, next: Fragment): boolean {
  const range = contentDifference(content, next)
  return content.size > 0 && (!range || range.start > 0 || range.end < content.size)
}

function wrap(place: number, size: number, depth: number, wrappers: Node[]): ReplaceAroundStep {
  const empty = wrappers.reduceRight((content, wrapper) => Fragment.from(wrapper.copy(content)), Fragment.empty)
  const end = place + size
  return new ReplaceAroundStep(place, end, place + depth, end - depth, new Slice(empty, 0, 0), wrappers.length, true)
}
