import { useEffect } from 'react'
import { lineAround, readSelection, reveal, selectInLine, type LineSelection } from './lineElements.ts'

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
    /** Of all lines only the one that had the caret, or the first. */
    function stopsOf(paragraph: Element): HTMLElement[] {
      const controls = controlsOf(paragraph)
      const line = last && controls.includes(last) ? last : controls.find(isLine)
      return controls.filter((control) => control === line || !isLine(control))
    }

    function go(control: HTMLElement | undefined): void {
      if (!control) return
      if (isLine(control)) selectInLine(control, (control === last && lastCaret) || { start: 0, end: 0 })
      else control.focus({ preventScroll: true })
      reveal(control.closest('li')!, viewport!)
      reveal(control, viewport!)
    }

    function enter(): void {
      const frame = viewport!.getBoundingClientRect()
      const isInView = (element: Element) => {
        const { top, bottom } = element.getBoundingClientRect()
        return bottom > frame.top && top < frame.bottom
      }
      if (last?.isConnected && isInView(last)) return go(last)
      const paragraph = [...list!.children].find(isInView)
      go(paragraph && controlsOf(paragraph).find(isStop))
    }

    /** Tells whether the key is done with. */
    function takeTab(from: HTMLElement, step: 1 | -1): boolean {
      const line = lineAround(from)
      if (line) lastCaret = readSelection(line)
      const paragraph = from.closest('li')
      const stops = paragraph ? stopsOf(paragraph) : []
      const next = stops[stops.indexOf(from) + step]
      if (next) go(next)
      else if (from === viewport && step === 1) enter()
      else {
        // From the edge of the list the browser goes on by itself.
        isLeaving = true
        ;(step === 1 ? end : viewport)!.focus({ preventScroll: true })
        isLeaving = false
        return false
      }
      return true
    }

    function takeArrow(from: HTMLElement, step: 1 | -1): boolean {
      const paragraph = from.closest('li')
      const neighbour = step === 1 ? paragraph?.nextElementSibling : paragraph?.previousElementSibling
      if (!paragraph || !neighbour || isLine(from) || from instanceof HTMLInputElement) return false
      go(controlsOf(neighbour)[controlsOf(paragraph).indexOf(from)])
      return true
    }

    const press = (event: KeyboardEvent) => {
      const { key, shiftKey, ctrlKey, metaKey, altKey, defaultPrevented } = event
      if (defaultPrevented || ctrlKey || metaKey || altKey) return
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
      else if (!isLeaving && (target as HTMLElement).matches(':focus-visible')) enter()
    }
    viewport.addEventListener('keydown', press, { signal })
    viewport.addEventListener('focusin', takeFocus, { signal })
    end.addEventListener('focusin', takeFocus, { signal })
    return () => events.abort()
  }, [list, viewport, end, isEditing])
}
