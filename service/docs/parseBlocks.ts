/*
 * Turns markdown into the nested blocks of a document. The source is first parsed to a syntax
 * tree; `readBlocks` then walks each list of sibling nodes, `readNode` makes contents of a single
 * node, and `identify` turns each content into a block. Containers call `readBlocks` again, so
 * inner blocks are identified before the one that holds them. Inline nodes become flat runs of
 * text with marks, which `joinRuns` merges. Toggles need the siblings after them and callouts need
 * the source text, so both are read apart from the plain cases.
 */
import { fromMarkdown } from 'mdast-util-from-markdown'
import { gfmFromMarkdown } from 'mdast-util-gfm'
import { gfm } from 'micromark-extension-gfm'
import remarkMath from 'remark-math'
import type { CalloutTone, DocBlock, DocMark, TextRun } from '~/api/records.ts'

/**
 * The node types are derived from what the parser returns, so they follow it when its tree
 * changes.
 */
type Root = ReturnType<typeof fromMarkdown>
type Node = Root['children'][number]
type Paragraph = Extract<Node, { type: 'paragraph' }>
type Inline = Paragraph['children'][number]

/** A block's content without what names it. */
export type BlockContent = DocBlock extends infer Block
  ? Block extends unknown
    ? Omit<Block, 'id' | 'hash'>
    : never
  : never
/** Gives a new block its id and hash. */
export type IdentifyBlock = (content: BlockContent) => DocBlock

/**
 * The id ends at a query or fragment: `attachment:a1?width=40` gives `a1`.
 */
const ATTACHMENT = /^attachment:([^?#]+)/
/**
 * Tested against the source rather than the parsed text, where an escaped bracket would look the
 * same as a bare one.
 */
const CALLOUT = /^\[!(NOTE|TIP|IMPORTANT|WARNING|CAUTION)\]/
/**
 * An HTML node ends at a blank line, so this matches when the opening tag and summary are followed
 * by one. Content directly below the summary would belong to the same node, and the node would
 * then stay plain HTML. There is no global flag, so repeated `exec` and `test` calls keep no
 * position between them.
 */
const TOGGLE = /^<details>\s*<summary>([\s\S]*)<\/summary>\s*$/

type Extensions = NonNullable<Parameters<typeof fromMarkdown>[1]>

/** The formulas' part of the reader, which comes as a plugin for another one. */
const formulas: {
  micromarkExtensions?: Extensions['extensions']
  fromMarkdownExtensions?: Extensions['mdastExtensions']
} = {}
// The plugin adds its extensions to the object that `data()` returns, which fills both lists of
// `formulas`. This has to run before the first `parse`, which counts on them being there. Single
// dollar signs stay text, so `costs $5, not $6` holds no formula.
remarkMath.call({ data: () => formulas } as never, { singleDollarTextMath: false })

/**
 * A single tilde stays text as well; striking out takes two.
 */
const parse = (markdown: string) =>
  fromMarkdown(markdown, {
    extensions: [gfm({ singleTilde: false }), ...formulas.micromarkExtensions!],
    mdastExtensions: [gfmFromMarkdown(), ...formulas.fromMarkdownExtensions!],
  })

/** Runs with the same marks are one; a paragraph that holds nothing but blanks holds nothing. */
function joinRuns(runs: TextRun[]): TextRun[] {
  // Runs are copied on their way in, because the last one grows as others are joined to it.
  const joined: TextRun[] = []
  for (const run of runs) {
    const last = joined.at(-1)
    // Marks are compared in order, so bold within italic and italic within bold remain two runs.
    // Empty runs never start an entry of their own.
    if (last && JSON.stringify(last.marks) === JSON.stringify(run.marks)) last.t += run.t
    else if (run.t) joined.push({ ...run })
  }
  // An empty list passes this test too. A line break counts as a blank, as does the `&#x20;` that
  // stands for an empty to-do's text.
  return joined.every(({ t }) => t.trim() === '') ? [] : joined
}

/**
 * `outer` holds the marks of the enclosing nodes, and each nested call adds its own. The result is
 * flat: `<mark>a **b**</mark>` gives `a ` with highlight and `b` with highlight and bold.
 */
function readInline(nodes: Inline[], outer: DocMark[] = []): TextRun[] {
  let marks = outer
  const run = (t: string, ...more: DocMark[]): TextRun => {
    const all = [...marks, ...more]
    return all.length > 0 ? { t, marks: all } : { t }
  }
  // The nodes must be read in order, since a highlight tag changes `marks` for the siblings after
  // it.
  return nodes.flatMap((node): TextRun[] => {
    switch (node.type) {
      case 'text':
        // Where a line ends in the source means nothing.
        return [run(node.value.replaceAll('\n', ' '))]
      // A formula stays text, so its signs are put back around it.
      case 'inlineMath':
        return [run(`$$${node.value}$$`)]
      case 'break':
        return [run('\n')]
      case 'inlineCode':
        return [run(node.value, 'code')]
      case 'strong':
        return readInline(node.children, [...marks, 'bold'])
      case 'emphasis':
        return readInline(node.children, [...marks, 'italic'])
      case 'delete':
        return readInline(node.children, [...marks, 'strike'])
      case 'link':
        return readInline(node.children, [...marks, { link: node.url }])
      case 'image':
        // Among other text a picture can't be a block, so it becomes a link that reads as its
        // description, or as its address when it has none.
        return [run(node.alt || node.url, { link: node.url })]
      case 'html':
        // The opening and closing tags arrive as separate siblings, not as a node with children. A
        // highlight that is never closed ends with this list of nodes.
        if (node.value === '<mark>') marks = [...outer, 'highlight']
        else if (node.value === '</mark>') marks = outer
        else return [run(node.value)]
        return []
      default:
        return []
    }
  })
}

const readText = (nodes: Inline[]): TextRun[] => joinRuns(readInline(nodes))

/** Reads text that is never a block of its own, even where it begins like one. Behind a bracket nothing begins. */
function readLine(markdown: string): TextRun[] {
  // With the bracket, `1. Why?` is parsed as `(1. Why?`, a paragraph instead of a numbered list.
  // Blanks are cut first, or they would be left at the start once the bracket is gone.
  const [line] = parse(`(${markdown.trimStart()}`).children
  if (line?.type !== 'paragraph') return []
  // The bracket is the first character of the first run and is cut off again. If nothing else was
  // in that run, `joinRuns` drops it, so an empty summary gives no runs.
  const [first, ...others] = readInline(line.children)
  return joinRuns([{ ...first!, t: first!.t.slice(1) }, ...others])
}

/** A picture or a file that stands alone in its paragraph. */
function readAttachment({ children }: Paragraph): BlockContent | undefined {
  const [node, ...others] = children
  if (others.length > 0 || (node?.type !== 'image' && node?.type !== 'link')) return undefined
  const attachment_id = ATTACHMENT.exec(node.url)?.[1]
  if (!attachment_id) return undefined
  if (node.type === 'link') {
    // A file's name is plain, so marks in the link's text are lost.
    const name = readInline(node.children)
      .map(({ t }) => t)
      .join('')
    return { type: 'attachment', attachment_id, image: false, name, width: null, caption: null }
  }
  // A missing width becomes `NaN` and then null, and 0 becomes null too. Together with the limit
  // below, 40 stays 40 while 140 gives null.
  const width = Number(/[?&]width=(\d+)/.exec(node.url)?.[1]) || null
  return {
    type: 'attachment',
    attachment_id,
    image: true,
    name: node.alt ?? '',
    width: width !== null && width <= 100 ? width : null,
    caption: node.title || null,
  }
}

/** Reads markdown as it is written by the document editor: with callouts, toggles, highlights and attachments. */
export function parseBlocks(markdown: string, identify: IdentifyBlock): DocBlock[] {
  // Goes by index because a toggle uses up several siblings: its opening tag, its content and its
  // closing tag.
  const readBlocks = (nodes: readonly Node[]): DocBlock[] => {
    const blocks: DocBlock[] = []
    for (let index = 0; index < nodes.length; index++) {
      const node = nodes[index]!
      const summary = node.type === 'html' ? TOGGLE.exec(node.value)?.[1] : undefined
      if (summary === undefined) {
        blocks.push(...readNode(node).map(identify))
        continue
      }
      const end = endOfToggle(nodes, index)
      blocks.push(
        identify({ type: 'toggle', text: readLine(summary), children: readBlocks(nodes.slice(index + 1, end)) }),
      )
      // Continues after the closing tag; otherwise the content would appear a second time below
      // the toggle.
      index = end
    }
    return blocks
  }

  // Gives a list because a node may stand for no block, as a blank paragraph does, or for several,
  // as a list does.
  function readNode(node: Node): BlockContent[] {
    switch (node.type) {
      case 'paragraph': {
        // Has to come before the text is read, which would turn the attachment into a linked run.
        const attachment = readAttachment(node)
        if (attachment) return [attachment]
        const text = readText(node.children)
        return text.length > 0 ? [{ type: 'paragraph', text }] : []
      }
      case 'heading':
        return [{ type: 'heading', level: node.depth, text: readText(node.children) }]
      case 'list':
        // The list itself leaves no block; its items become siblings. An item's first paragraph is
        // its text, unless that is an attachment, which stays among the children.
        return node.children.map(({ checked, children }) => {
          const [first, ...rest] = children
          const line = first?.type === 'paragraph' && !readAttachment(first) ? first : undefined
          // `checked` is a boolean only for items with a box; an unticked one is `false`, so
          // testing for truth would miss it.
          const isTodo = typeof checked === 'boolean'
          return {
            type: 'list_item',
            list: isTodo ? { kind: 'todo', checked } : { kind: node.ordered ? 'numbered' : 'bullet' },
            text: line ? readText(line.children) : [],
            children: readBlocks(line ? rest : children),
          }
        })
      case 'blockquote':
        return [readQuote(node)]
      case 'code':
        return [{ type: 'code', language: node.lang ?? null, code: node.value }]
      case 'table':
        return [
          {
            type: 'table',
            rows: node.children.map((row) => row.children.map((cell) => ({ text: readText(cell.children) }))),
          },
        ]
      case 'math':
        return [{ type: 'paragraph', text: [{ t: `$$\n${node.value}\n$$` }] }]
      case 'thematicBreak':
        return [{ type: 'divider' }]
      // HTML that opens no toggle is kept as the text it was written as.
      case 'html':
        return [{ type: 'paragraph', text: [{ t: node.value }] }]
      default:
        return []
    }
  }

  function readQuote({ children }: Extract<Node, { type: 'blockquote' }>): BlockContent {
    const [first, ...rest] = children
    // Offsets count from the start of the whole source, so this holds for quotes at any depth.
    const start = first?.position?.start.offset ?? 0
    // As it was written: the same words in a plain quote are escaped.
    const word = first?.type === 'paragraph' ? CALLOUT.exec(markdown.slice(start))?.[1] : undefined
    if (first?.type !== 'paragraph' || !word) return { type: 'quote', children: readBlocks(children) }
    const [line, ...others] = first.children
    // For `[!WARNING]\nA` the word has 7 letters and its signs 3, so 10 characters go, then the
    // line end, which leaves `A`.
    const value = line?.type === 'text' ? line.value.slice(word.length + 3).trimStart() : ''
    // A copy, so the tree stays as parsed. When nothing follows the callout's word, the paragraph
    // is left out altogether.
    const opening: Paragraph = { ...first, children: [...(value ? [{ type: 'text' as const, value }] : []), ...others] }
    return {
      type: 'callout',
      tone: word.toLowerCase() as CalloutTone,
      children: readBlocks(opening.children.length > 0 ? [opening, ...rest] : rest),
    }
  }

  return readBlocks(parse(markdown).children)
}

/** Toggles may hold toggles. */
function endOfToggle(nodes: readonly Node[], start: number): number {
  // The opening tag at `start` makes this 1, a toggle inside makes it 2, and the tag that brings
  // it back to 0 is the matching one.
  let depth = 0
  for (let index = start; index < nodes.length; index++) {
    const node = nodes[index]!
    if (node.type !== 'html') continue
    if (TOGGLE.test(node.value)) depth++
    else if (node.value.trim() === '</details>') depth--
    if (depth === 0) return index
  }
  // A toggle that is never closed takes all the siblings that are left.
  return nodes.length
}
