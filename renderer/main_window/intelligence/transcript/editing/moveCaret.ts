import { isPlain } from '~/ui/focus/keyPlaces.ts'
import { lineAround, readSelection, reveal, selectInLine } from '../lineElements.ts'

const STEPS: Partial<Record<string, 1 | -1>> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 }

/**
 * Each line is a field of its own, at whose ends the browser's caret stops. This takes it on to the next one, as in any
 * other text. Tells whether it has.
 */
export function moveCaret(event: KeyboardEvent, line: HTMLElement, viewport: HTMLElement): boolean {
  const step = STEPS[event.key]
  const selection = readSelection(line)
  if (!step || event.shiftKey || !isPlain(event) || !selection || selection.start !== selection.end) return false
  if (event.key === 'ArrowUp' || event.key === 'ArrowDown') return moveToRow(line, step, viewport)
  if (selection.start !== (step === 1 ? line.textContent.length : 0)) return false
  return enter(neighbourOf(line, step), step, viewport)
}

function neighbourOf(line: HTMLElement, step: 1 | -1): HTMLElement | undefined {
  const lines = [...line.closest('ol')!.querySelectorAll<HTMLElement>('[data-line]')]
  return lines[lines.indexOf(line) + step]
}

/** At the end that is nearer. */
function enter(line: HTMLElement | undefined, step: 1 | -1, viewport: HTMLElement): boolean {
  if (!line) return false
  const offset = step === 1 ? 0 : line.textContent.length
  selectInLine(line, { start: offset, end: offset })
  reveal(line, viewport)
  return true
}

/** To the same place in the row above or below. */
function moveToRow(line: HTMLElement, step: 1 | -1, viewport: HTMLElement): boolean {
  const caret = caretBox(line)
  const half = caret.height / 2
  const text = line.closest('p')!.getBoundingClientRect()
  let y = step === 1 ? caret.bottom + half : caret.top - half
  if (y < text.top || y > text.bottom) {
    const item = line.closest('li')!
    const next = (step === 1 ? item.nextElementSibling : item.previousElementSibling)?.querySelector('p')
    if (!next) return false
    reveal(next, viewport)
    const box = next.getBoundingClientRect()
    y = step === 1 ? box.top + half : box.bottom - half
  }
  const place = document.caretPositionFromPoint(caret.left, y)
  const target = lineAround(place?.offsetNode ?? null)
  if (!place || target === line) return false
  // Beside a short row there is no line.
  if (!target) return enter(neighbourOf(line, step), step, viewport)
  target.focus({ preventScroll: true })
  getSelection()?.collapse(place.offsetNode, place.offset)
  return true
}

function caretBox(line: HTMLElement): DOMRect {
  const range = getSelection()!.getRangeAt(0)
  return range.getClientRects()[0] ?? line.getBoundingClientRect()
}
