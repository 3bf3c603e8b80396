import { Fragment, type Node } from '@milkdown/prose/model'
import { mergeWords, WORDS_AND_SPACES } from '~/ui/field/mergeTexts.ts'
import type { DocUnit } from './docNodes.ts'

const isBlank = ({ text }: Node) => text?.trim() === ''

/** Each word with its marks and the space before it, by what it is. So that all have one, the first gets it here. */
function wordsOf(block: Node, known: Map<string, Node>): string[] {
  const { schema } = block.type
  return block.children.flatMap((child, index) => {
    const text = child.text && (index === 0 ? ` ${child.text}` : child.text)
    const words = text ? text.match(WORDS_AND_SPACES)!.map((word) => schema.text(word, child.marks)) : [child]
    return words.map((word) => {
      const name = JSON.stringify(word)
      known.set(name, word)
      return name
    })
  })
}

function mergeText(base: Node, mine: Node, theirs: Node): Fragment | null {
  const known = new Map<string, Node>()
  const [before, own, other] = [base, mine, theirs].map((block) => wordsOf(block, known)) as [
    string[],
    string[],
    string[],
  ]
  // A space at the end isn't stored, but somebody has just typed it to go on.
  if (before.length > 0 && isBlank(known.get(before.at(-1)!)!)) before.pop()
  const merged = mergeWords(before, own, other)
  if (!merged) return null
  const words = merged.filter(Boolean).map((name) => known.get(name)!)
  const content = Fragment.fromArray(words)
  return content.firstChild?.text?.startsWith(' ') ? content.cut(1) : content
}

function mergeNodes(base: Node, mine: Node, theirs: Node): Node | null {
  if (theirs.eq(base)) return mine
  if (mine.eq(base) || mine.eq(theirs)) return theirs
  const look = mine.sameMarkup(base) ? theirs : theirs.sameMarkup(base) ? mine : null
  if (!look || [base, mine, theirs].some(({ isTextblock }) => isTextblock !== look.isTextblock)) return null
  if (look.isTextblock) {
    const text = mergeText(base, mine, theirs)
    return text && look.type.validContent(text) ? look.copy(text) : null
  }
  if (mine.childCount !== base.childCount || theirs.childCount !== base.childCount) return null
  const children = base.children.map((child, index) => mergeNodes(child, mine.child(index), theirs.child(index)))
  return children.every((child) => child !== null) ? look.copy(Fragment.from(children)) : null
}

/** Brings together what two have made of one unit, or gives nothing when both have changed the same words or blocks. */
export function mergeUnits(base: DocUnit, mine: DocUnit, theirs: DocUnit): DocUnit | null {
  const node = mergeNodes(base.node, mine.node, theirs.node)
  return node && { list: mine.list === base.list ? theirs.list : mine.list, node }
}
