import type { LineMatch } from './transcriptMatches.ts'

/** The lines of a transcript as elements of the page. Their text is written here, and not by React. */

export const lineAround = (target: EventTarget | null): HTMLElement | null =>
  target instanceof Element || target instanceof Text
    ? ((target instanceof Text ? target.parentElement : target)?.closest<HTMLElement>('[data-line]') ?? null)
    : null

export const keyOfLine = (element: HTMLElement): string => element.dataset.line!

export const findLineElement = (root: ParentNode, key: string): HTMLElement | null =>
  root.querySelector<HTMLElement>(`[data-line="${CSS.escape(key)}"]`)

export interface LineSelection {
  start: number
  end: number
}

/** The selected part of the line's text, if the selection is in it. */
export function readSelection(line: HTMLElement): LineSelection | null {
  const selection = getSelection()
  if (!selection?.rangeCount) return null
  const range = selection.getRangeAt(0)
  if (!line.contains(range.startContainer) || !line.contains(range.endContainer)) return null
  const before = document.createRange()
  before.setStart(line, 0)
  before.setEnd(range.startContainer, range.startOffset)
  const start = before.toString().length
  return { start, end: start + range.toString().length }
}

/** The place in the line's nodes where a letter of its text stands. */
function findPlace(line: HTMLElement, offset: number): [Node, number] {
  const texts = document.createTreeWalker(line, NodeFilter.SHOW_TEXT)
  let rest = offset
  let last: Node | null = null
  for (let node = texts.nextNode(); node; node = texts.nextNode()) {
    const { length } = node as Text
    if (rest <= length) return [node, rest]
    rest -= length
    last = node
  }
  return last ? [last, (last as Text).length] : [line, 0]
}

export function selectInLine(line: HTMLElement, { start, end }: LineSelection): void {
  // The page around the transcript stays where it is.
  line.focus({ preventScroll: true })
  getSelection()?.setBaseAndExtent(...findPlace(line, start), ...findPlace(line, end))
}

/** Scrolls the transcript, and nothing around it, as little as shows the element. */
export function reveal(element: HTMLElement, viewport: HTMLElement): void {
  const [own, frame] = [element.getBoundingClientRect(), viewport.getBoundingClientRect()]
  // The list keeps room at its end for what floats over it.
  const end = frame.bottom - Number.parseFloat(getComputedStyle(element.closest('ol')!).paddingBottom)
  if (own.top < frame.top) viewport.scrollTop += own.top - frame.top
  else if (own.bottom > end) viewport.scrollTop += own.bottom - end
}

export interface MatchClasses {
  match: string
  activeMatch: string
}

/** Writes the text into its element, with the hits of a search marked. */
export function drawText(
  element: HTMLElement,
  text: string,
  matches: readonly LineMatch[],
  activeMatch: number,
  classes: MatchClasses,
): void {
  if (matches.length === 0) {
    if (element.childNodes.length !== 1 || element.textContent !== text) element.textContent = text
    return
  }
  const nodes: (Node | string)[] = []
  let end = 0
  for (const { index, charIndex, length } of matches) {
    const start = Math.max(end, charIndex)
    const until = Math.min(charIndex + length, text.length)
    // Hits may overlap: the later one gets what is left.
    if (until <= start) continue
    if (start > end) nodes.push(text.slice(end, start))
    const mark = document.createElement('mark')
    mark.dataset.searchIndex = String(index)
    mark.className = index === activeMatch ? classes.activeMatch : classes.match
    mark.textContent = text.slice(start, until)
    nodes.push(mark)
    end = until
  }
  if (end < text.length) nodes.push(text.slice(end))
  element.replaceChildren(...nodes)
}
