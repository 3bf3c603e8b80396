import type { Nodes, PhrasingContent } from 'mdast'
import { splitTimestamps } from '../timestamps.ts'

const TIME_PARAM = 't'

/** Where the page's own address opens at this second. */
export function buildTimestampUrl(seconds: number): string {
  const query = new URLSearchParams({ [TIME_PARAM]: String(seconds) })
  if (typeof location === 'undefined') return `?${query}`
  const url = new URL(location.href)
  url.searchParams.set(TIME_PARAM, String(seconds))
  url.hash = ''
  return url.href
}

/** Their text means what it says, or leads elsewhere already. */
const UNTOUCHED: ReadonlySet<Nodes['type']> = new Set([
  'link',
  'linkReference',
  'definition',
  'footnoteDefinition',
  'code',
  'inlineCode',
])

function linkTimestamps(value: string): PhrasingContent[] | null {
  const tokens = splitTimestamps(value)
  return (
    tokens &&
    tokens.map((token) =>
      token.type === 'text'
        ? token
        : { type: 'link', url: buildTimestampUrl(token.seconds), children: [{ type: 'text', value: token.label }] },
    )
  )
}

function walk(node: Nodes): void {
  if (!('children' in node)) return
  const children = (node.children as Nodes[]).flatMap((child): Nodes[] => {
    if (child.type === 'text') return linkTimestamps(child.value) ?? [child]
    if (!UNTOUCHED.has(child.type)) walk(child)
    return [child]
  })
  Object.assign(node, { children })
}

/** Makes links of the clock texts in markdown. */
export const timestampLinksPlugin = () => walk
