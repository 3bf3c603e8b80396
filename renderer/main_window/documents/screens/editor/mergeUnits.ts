import { Fragment, type Node } from '@milkdown/prose/model'
import { mergeWords, WORDS_AND_SPACES } from '~/ui/field/mergeTexts.ts'
import type { DocUnit } from './docNodes.ts'

/** Stands between the texts of two blocks. */
const BREAK = '\n'

const isBlank = (node: Node | undefined) => node?.text?.trim() === ''

/** Each word with its marks and the space before it, by what it is. So that all have one, the first gets it here. */
function wordsOf(block: Node, known: Map<string, Node>): string[] {
  const { schema } = block.type
  return block.children.flatMap((child, index) => {
    const text = child.text && (index === 0 ? ` ${child.text}` : child.text)
    const words = text
      ? text.match(WORDS_AND_SPACES)!.map((word) => schema.text(word.replace(/^\s+/, ' '), child.marks))
      : [child]
    return words.map((word) => {
      const name = JSON.stringify(word)
      known.set(name, word)
      return name
    })
  })
}

/** As many texts as others have made of the block. */
function mergeTexts(base: Node, mine: Node, theirs: Node[]): Fragment[] | null {
  const known = new Map<string, Node>()
  const before = wordsOf(base, known)
  // A space at the end isn't stored, but somebody has just typed it to go on.
  if (isBlank(known.get(before.at(-1)!))) before.pop()
  const others = theirs.flatMap((text, index) => [...(index > 0 ? [BREAK] : []), ...wordsOf(text, known)])
  const merged = mergeWords(before, wordsOf(mine, known), others)
  if (!merged) return null
  const texts: Node[][] = [[]]
  for (const word of merged) {
    if (word === BREAK) texts.push([])
    else if (word) texts.at(-1)!.push(known.get(word)!)
  }
  return texts.map((words) => {
    const text = Fragment.fromArray(words)
    return text.firstChild?.text?.startsWith(' ') ? text.cut(1) : text
  })
}

/** The text of a block that has only one: an item or a quote has it inside. */
const textOf = (node: Node): Node | null =>
  node.isTextblock ? node : node.childCount === 1 && node.firstChild!.isTextblock ? node.firstChild : null

const withText = (node: Node, text: Fragment): Node =>
  node.isTextblock ? node.copy(text) : node.copy(Fragment.from(node.firstChild!.copy(text)))

const hasSameLook = (one: Node, other: Node) =>
  one.sameMarkup(other) && (one.isTextblock || textOf(one)!.sameMarkup(textOf(other)!))

function mergeNodes(base: Node, mine: Node, theirs: Node[]): Node[] | null {
  const [first] = theirs as [Node]
  if (theirs.length === 1 && mine.eq(base)) return theirs
  const texts = [base, mine, ...theirs].map(textOf)
  if (texts.every((text) => text !== null)) {
    const [before, own, ...others] = texts as [Node, Node, ...Node[]]
    const merged = mergeTexts(before, own, others)
    const looks = hasSameLook(mine, base) ? theirs : [mine, ...theirs.slice(1)]
    return merged && looks.map((look, index) => withText(look, merged[index]!))
  }
  const isSame = [mine, first].every((node) => node.sameMarkup(base) && node.childCount === base.childCount)
  if (theirs.length > 1 || !isSame) return null
  const children = base.children.map((child, index) => mergeNodes(child, mine.child(index), [first.child(index)]))
  return children.every((child) => child !== null) ? [first.copy(Fragment.from(children.flat()))] : null
}

/**
 * Brings together what two have made of one unit, of which others may have made several. Gives nothing when both have
 * rewritten the same words.
 */
export function mergeUnits(base: DocUnit, mine: DocUnit, theirs: DocUnit[]): DocUnit[] | null {
  const nodes = mergeNodes(
    base.node,
    mine.node,
    theirs.map(({ node }) => node),
  )
  const isTurned = mine.list !== base.list
  return nodes && nodes.map((node, index) => ({ list: (index === 0 && isTurned ? mine : theirs[index]!).list, node }))
}
