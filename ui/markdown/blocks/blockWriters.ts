/*
 * Writes callouts as quoted alerts, and toggles and highlights as HTML tags around Markdown. Each
 * writer enters a construct while it writes its content, so that escaping fits the surroundings,
 * and leaves it before returning.
 */
import type { WriterHandler } from '../editor/markdownWriter.ts'

const callout: WriterHandler = (node: { tone: string }, _, state, info) => {
  const exit = state.enter('blockquote')
  const tracker = state.createTracker(info)
  // The content stands behind a prefix of two characters, so the tracked position is moved along
  // by the same two.
  tracker.move('> ')
  tracker.shift(2)
  const blocks = state.indentLines(state.containerFlow(node as never, tracker.current()), (line, _index, isBlank) =>
    isBlank ? '>' : `> ${line}`,
  )
  exit()
  return `> [!${node.tone.toUpperCase()}]\n${blocks}`
}

type ToggleNode = { children: [summary: object, ...blocks: object[]] }

const toggle: WriterHandler = ({ children: [summary, ...blocks], ...node }: ToggleNode, _, state, info) => {
  const exitSummary = state.enter('phrasing')
  // Read on its own, "1. Why" would be a list.
  const text = state.containerPhrasing(summary as never, { ...info, before: '\n', after: '<' })
  exitSummary()
  // The blank lines around the body make Markdown read it as Markdown rather than as part of the
  // HTML.
  const body = blocks.length > 0 ? `${state.containerFlow({ ...node, children: blocks } as never, info)}\n\n` : ''
  return `<details>\n<summary>${text}</summary>\n\n${body}</details>`
}

const highlight: WriterHandler = (node: object, _, state, info) => {
  const exit = state.enter('phrasing')
  const text = state.containerPhrasing(node as never, { ...info, before: '>', after: '<' })
  exit()
  return `<mark>${text}</mark>`
}

/** How the block editor's own nodes are written. */
export const blockWriters = { callout, toggle, highlight: Object.assign(highlight, { peek: () => '<' }) }
