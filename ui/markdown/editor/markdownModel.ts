import type { MilkdownPlugin } from '@milkdown/ctx'
import {
  codeBlockSchema,
  commonmark,
  emphasisStarInputRule,
  headingSchema,
  insertHrInputRule,
  linkSchema,
  paragraphSchema,
  remarkPreserveEmptyLinePlugin,
  syncHeadingIdPlugin,
  syncListOrderPlugin,
} from '@milkdown/preset-commonmark'
import { extendListItemSchemaForTask, gfm, strikethroughInputRule } from '@milkdown/preset-gfm'
import { Fragment, type Node } from '@milkdown/prose/model'
import { $remark } from '@milkdown/utils'
import { costlyTexts } from './costlyTexts.ts'
import { formulas } from './formulas.ts'
import { listItemLabels } from './listItemLabels.ts'
import { typeRule } from './rules.ts'
import { typedMarks } from './typedMarks.ts'

/** Empty paragraphs are written as nothing, not as a line break in HTML. */
const paragraph = paragraphSchema.extendSchema((previous) => (ctx) => {
  const schema = previous(ctx)
  return {
    ...schema,
    toMarkdown: {
      ...schema.toMarkdown,
      runner: (state, node) => {
        if (node.childCount === 0) state.addNode('paragraph', [])
        else schema.toMarkdown.runner(state, node)
      },
    },
  }
})

/** Headings get no ids: a page may show several texts, and two equal headings would differ. */
const heading = headingSchema.extendSchema((previous) => (ctx) => ({
  ...previous(ctx),
  parseDOM: [1, 2, 3, 4, 5, 6].map((level) => ({ tag: `h${level}`, attrs: { level } })),
  toDOM: (node) => [`h${node.attrs.level}`, 0],
}))

/** Other pages name the language of their code in a class, and end its last line, too. */
const codeBlock = codeBlockSchema.extendSchema((previous) => (ctx) => ({
  ...previous(ctx),
  parseDOM: [
    {
      tag: 'pre',
      getAttrs: (pre) => {
        const classes = [pre.parentElement, pre, pre.querySelector('code')].map((element) => element?.className)
        const named = /\b(?:lang|language|highlight-source)-([\w+#-]+)/.exec(classes.join(' '))
        return { language: pre.dataset.language ?? named?.[1] ?? '' }
      },
      getContent: (pre, schema) => {
        for (const lineBreak of (pre as HTMLElement).querySelectorAll('br')) lineBreak.replaceWith('\n')
        const text = pre.textContent!.replace(/\n$/, '')
        return text ? Fragment.from(schema.text(text)) : Fragment.empty
      },
    },
  ],
}))

/** First items of lists inside items: without words they would be read as part of the text above. */
const innerFirstItems = new WeakSet<Node>()

const listItem = extendListItemSchemaForTask.extendSchema((previous) => (ctx) => {
  const schema = previous(ctx)
  return {
    ...schema,
    attrs: { ...schema.attrs, spread: { default: false, validate: 'boolean' } },
    parseDOM: [{ tag: 'li', getAttrs: (item) => ({ checked: readChecked(item) }) }],
    parseMarkdown: {
      match: ({ type }) => type === 'listItem',
      runner: (state, node, type) => {
        const isOrdered = node.label !== undefined && node.label !== null
        state
          .openNode(type, {
            label: isOrdered ? '1.' : '•',
            listType: isOrdered ? 'ordered' : 'bullet',
            spread: false,
            checked: (node.checked as boolean | null | undefined) ?? null,
          })
          .next(node.children)
          .closeNode()
      },
    },
    toMarkdown: {
      ...schema.toMarkdown,
      runner: (state, node) => {
        const [text, ...blocks] = node.children
        for (const { firstChild } of blocks) if (firstChild?.type === node.type) innerFirstItems.add(firstChild)
        const holdsTogether = node.attrs.checked !== null || (blocks.length === 0 && !innerFirstItems.has(node))
        if (text!.childCount > 0 || holdsTogether) return schema.toMarkdown.runner(state, node)
        state.openNode('listItem', undefined, { spread: false })
        state.openNode('paragraph').addNode('text', undefined, ' ').closeNode()
        state.next(Fragment.from(blocks)).closeNode()
      },
    },
  }
})

/** To-dos copied here carry their state in an attribute, those of other programs in a checkbox. */
function readChecked(item: HTMLElement): boolean | null {
  if (item.dataset.checked) return item.dataset.checked === 'true'
  if (item.role === 'checkbox') return item.ariaChecked === 'true'
  const box = item.querySelector<HTMLInputElement>(
    ':scope > input[type=checkbox], :scope > :is(p, label) > input[type=checkbox]',
  )
  return box ? box.checked || box.hasAttribute('checked') : null
}

/** Schemes of our own, which Milkdown would empty. */
const OWN_SCHEMES = /^(?:attachment|app):/

const link = linkSchema.extendSchema((previous) => (ctx) => {
  const schema = previous(ctx)
  return {
    ...schema,
    // What is typed after a link is no part of it.
    inclusive: false,
    // Written around all other marks, or one with emphasis inside would become two.
    priority: 10,
    toDOM: (mark, inline) => {
      const href = String(mark.attrs.href)
      return OWN_SCHEMES.test(href) ? ['a', { href, title: mark.attrs.title }] : schema.toDOM!(mark, inline)
    },
  }
})

type TreeNode = { type: string; value?: string; spread?: boolean; children?: TreeNode[] }

const MARKS = new Set(['strong', 'emphasis', 'delete'])

/** A mark inside one of its kind says nothing more, and its end would end the outer one. */
const singleMarks = $remark('singleMarks', () => () => (tree) => {
  const unwrap = (node: TreeNode, open: string[]): TreeNode[] => {
    const isMark = MARKS.has(node.type)
    const inner = isMark ? [...open, node.type] : open
    node.children = node.children?.flatMap((child) => unwrap(child, inner))
    return isMark && open.includes(node.type) ? node.children! : [node]
  }
  unwrap(tree as TreeNode, [])
})

/** A space as an item's text only holds it together; and how far apart items were written means nothing here. */
const plainItems = $remark('plainItems', () => () => (tree) => {
  const visit = (node: TreeNode) => {
    if (node.type === 'list') node.spread = false
    const [first] = node.children ?? []
    if (node.type === 'listItem' && first?.type === 'paragraph' && first.children?.length === 1) {
      if (first.children[0]!.type === 'text' && first.children[0]!.value?.trim() === '') first.children = []
    }
    node.children?.forEach(visit)
  }
  visit(tree as TreeNode)
})

const left = new Set<MilkdownPlugin>([
  ...remarkPreserveEmptyLinePlugin,
  // Both change the text after each key.
  syncHeadingIdPlugin,
  syncListOrderPlugin,
  // They take "2 * 3 * 4" and "~5 or ~6" for marks, and after a rule the next letter replaces it.
  emphasisStarInputRule,
  strikethroughInputRule,
  insertHrInputRule,
])

/** What every editor can hold and how it reads and writes markdown. */
export const markdownModel: MilkdownPlugin[] = [
  plainItems,
  singleMarks,
  commonmark.filter((plugin) => !left.has(plugin)),
  gfm.filter((plugin) => !left.has(plugin)),
  paragraph,
  heading,
  codeBlock,
  listItem,
  link,
  listItemLabels,
  formulas,
  costlyTexts,
  typeRule,
  typedMarks,
].flat()
