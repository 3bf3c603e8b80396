type Element = {
  type: 'element'
  tagName: string
  properties: Record<string, unknown>
  children: ElementNode[]
}
type ElementNode = Element | { type: 'text' | 'raw' | 'comment'; value: string } | { type: 'doctype' }
type Parent = { children: ElementNode[] }

const BLOCKS = new Set(
  'p h1 h2 h3 h4 h5 h6 ul ol li blockquote pre table thead tbody tr th td hr details summary section div'.split(' '),
)
const HOLDS_ONLY_BLOCKS = new Set('ul ol table thead tbody tr blockquote details'.split(' '))
/** The only HTML that is shown as such, and never with attributes. */
const SHOWN_TAGS = new Set('mark details summary sub sup u kbd'.split(' '))

/** More HTML inside each other than anybody writes; a page of thousands couldn't be laid out. */
const MAX_DEPTH = 50

const isElement = (node?: ElementNode): node is Element => node?.type === 'element'
const isBlock = (node?: ElementNode) => isElement(node) && BLOCKS.has(node.tagName)

/** Takes out the line breaks between blocks, so that the plain text of a view holds only what is read. */
export function dropLineBreaksBetweenBlocks() {
  const clean = (parent: Parent, holdsOnlyBlocks: boolean) => {
    parent.children = parent.children.filter(
      (node, index, all) =>
        !(
          node.type === 'text' &&
          node.value.trim() === '' &&
          (holdsOnlyBlocks || isBlock(all[index - 1]) || isBlock(all[index + 1]))
        ),
    )
    for (const child of parent.children) if (isElement(child)) clean(child, HOLDS_ONLY_BLOCKS.has(child.tagName))
  }
  return (tree: Parent) => clean(tree, true)
}

/** Turns a few harmless HTML tags into elements; everything else stays text. */
export function showKnownHtml() {
  const build = (parent: Parent) => {
    const open: { tag: string; children: ElementNode[] }[] = [{ tag: '', children: [] }]
    const close = () => {
      const { tag, children } = open.pop()!
      open.at(-1)!.children.push({ type: 'element', tagName: tag, properties: {}, children })
    }
    for (const node of parent.children) {
      if (node.type !== 'raw') {
        if (isElement(node)) build(node)
        open.at(-1)!.children.push(node)
        continue
      }
      for (const part of node.value.split(/(<\/?[a-z]+\s*\/?>)/i)) {
        const [, slash, name = ''] = /^<(\/?)([a-z]+)\s*\/?>$/i.exec(part) ?? []
        const tag = name.toLowerCase()
        if (tag === 'br') {
          open.at(-1)!.children.push({ type: 'element', tagName: 'br', properties: {}, children: [] })
        } else if (SHOWN_TAGS.has(tag) && !slash && open.length < MAX_DEPTH) {
          open.push({ tag, children: [] })
        } else if (SHOWN_TAGS.has(tag) && open.some((element) => element.tag === tag)) {
          while (open.at(-1)!.tag !== tag) close()
          close()
        } else if (part !== '') {
          open.at(-1)!.children.push({ type: 'text', value: part })
        }
      }
    }
    while (open.length > 1) close()
    parent.children = open[0]!.children
  }
  return build
}

/** Puts each word into an element of its own, which fades in when it is new. */
export function letWordsArrive() {
  const wrap = (parent: Parent) => {
    parent.children = parent.children.flatMap((node): ElementNode[] => {
      if (isElement(node)) {
        if (node.tagName !== 'pre' && node.tagName !== 'code') wrap(node)
        return [node]
      }
      if (node.type !== 'text' || node.value.trim() === '') return [node]
      return node.value.split(/(?<=\s)(?=\S)/).map((word) => ({
        type: 'element',
        tagName: 'span',
        properties: { 'data-md-new': '' },
        children: [{ type: 'text', value: word }],
      }))
    })
  }
  return wrap
}
