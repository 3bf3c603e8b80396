import { useEffect } from 'react'
import { isPlain } from '~/ui/focus/keyPlaces.ts'
import {
  findLineElement,
  keyOfLine,
  lineAround,
  readSelection,
  reveal,
  selectInLine,
  type LineSelection,
} from './lineElements.ts'

interface OneTabStopOptions {
  list: HTMLElement | null
  /** What scrolls the list. Tab gets in by it. */
  viewport: HTMLElement | null
  /** An empty element after the list, by which Shift+Tab gets in. */
  end: HTMLElement | null
  isEditing: boolean
}

const ARROWS: Partial<Record<string, 1 | -1>> = { ArrowDown: 1, ArrowUp: -1 }

const isLine = (control: Element) => control.matches('[data-line]')
const controlsOf = (paragraph: Element) => [...paragraph.querySelectorAll<HTMLElement>('[tabindex], input')]

/**
 * Thousands of paragraphs are one stop of the Tab key: the line with the caret, or the time above a paragraph. While one
 * edits, the other controls of the same paragraph can be reached, too. The browser is never left to look for the next
 * stop among them, since it would lay out every paragraph on its way.
 */
export function useOneTabStop({ list, viewport, end, isEditing }: OneTabStopOptions): void {
  useEffect(() => {
    if (!list || !viewport || !end) return undefined
    const events = new AbortController()
    const { signal } = events
    let last: HTMLElement | undefined
    let lastCaret: LineSelection | null = null
    let isLeaving = false

    const isStop = (control: Element) => !isEditing || isLine(control)
    /** A line that went to another paragraph has a new element. */
    const getLast = () => (last && isLine(last) ? findLineElement(list, keyOfLine(last)) : last)
    /** Of all lines only the one that had the caret, or the first. */
    function stopsOf(paragraph: Element): HTMLElement[] {
      const controls = controlsOf(paragraph)
      const recent = getLast()
      const line = recent && controls.includes(recent) ? recent : controls.find(isLine)
      return controls.filter((control) => control === line || !isLine(control))
    }

    function go(control: HTMLElement): void {
      if (isLine(control)) selectInLine(control, (control === getLast() && lastCaret) || { start: 0, end: 0 })
      else control.focus({ preventScroll: true })
      reveal(control.closest('li')!, viewport!)
      reveal(control, viewport!)
    }

    /** Where one was, or else what is in view. */
    function findEntry(): HTMLElement | undefined {
      const frame = viewport!.getBoundingClientRect()
      const isInView = (element: Element) => {
        const { top, bottom } = element.getBoundingClientRect()
        return bottom > frame.top && top < frame.bottom
      }
      const recent = getLast()
      if (recent?.isConnected && isInView(recent)) return recent
      const paragraph = [...list!.children].find(isInView)
      const controls = paragraph ? controlsOf(paragraph) : []
      return controls.find(isStop) ?? controls[0]
    }

    /** Tells whether the key is done with. */
    function takeTab(from: HTMLElement, step: 1 | -1): boolean {
      const line = lineAround(from)
      if (line) lastCaret = readSelection(line)
      const paragraph = from.closest('li')
      const stops = paragraph ? stopsOf(paragraph) : []
      const next = from === viewport && step === 1 ? findEntry() : stops[stops.indexOf(from) + step]
      if (next) {
        go(next)
        return true
      }
      // From the edge of the list the browser goes on by itself.
      isLeaving = true
      ;(step === 1 ? end : viewport)!.focus({ preventScroll: true })
      isLeaving = false
      return false
    }

    function takeArrow(from: HTMLElement, step: 1 | -1): boolean {
      const paragraph = from.closest('li')
      const neighbour = step === 1 ? paragraph?.nextElementSibling : paragraph?.previousElementSibling
      if (!paragraph || !neighbour || isLine(from) || from instanceof HTMLInputElement) return false
      const counterpart = controlsOf(neighbour)[controlsOf(paragraph).indexOf(from)]
      if (counterpart) go(counterpart)
      return counterpart !== undefined
    }

    const press = (event: KeyboardEvent) => {
      const { key, shiftKey } = event
      if (event.defaultPrevented || !isPlain(event)) return
      const from = event.target as HTMLElement
      const arrow = ARROWS[key]
      const isDone = key === 'Tab' ? takeTab(from, shiftKey ? -1 : 1) : arrow !== undefined && takeArrow(from, arrow)
      if (isDone) event.preventDefault()
    }
    const takeFocus = ({ target }: FocusEvent) => {
      if (target instanceof HTMLElement && list.contains(target)) {
        if (target.matches('[tabindex]') && isStop(target)) last = target
      }
      // A press of the mouse beside the text puts the focus there as well.
      else if (!isLeaving && (target as HTMLElement).matches(':focus-visible')) {
        const entry = findEntry()
        if (entry) go(entry)
      }
    }
    viewport.addEventListener('keydown', press, { signal })
    viewport.addEventListener('focusin', takeFocus, { signal })
    end.addEventListener('focusin', takeFocus, { signal })
    return () => events.abort()
  }, [list, viewport, end, isEditing])
}
