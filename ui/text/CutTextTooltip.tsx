/*
 * Listens on the whole document for the pointer or the focus reaching text that is cut off, and
 * after a short rest shows the full text in a tooltip anchored to it. `findCutText` decides by
 * measuring the DOM, so the texts themselves need no wiring. One timer and one element in state
 * serve them all, so at most one such tooltip is open.
 */
import { useEffect, useState } from 'react'
import { Tooltip as BaseTooltip } from '@base-ui/react/tooltip'
import { TooltipPopup } from '../tooltip/TooltipPopup.tsx'

const REST_MS = 500

/** The cut text under the pointer, or the one that a focused control shows. */
function findCutText(target: EventTarget | null): HTMLElement | null {
  if (!(target instanceof HTMLElement)) return null
  // Focus lands on a control around the text, so the search goes down into it. The pointer lands
  // on the innermost element, so the search goes up, two parents at most.
  const candidates = target.matches(':focus-visible')
    ? [target, ...target.querySelectorAll<HTMLElement>('span, div')]
    : [target, target.parentElement, target.parentElement?.parentElement]
  return (
    candidates.find((element) => {
      if (!element) return false
      // The spare pixel in height allows for rounding: 41 over 40 doesn't count as cut, 42 does.
      const cut = element.scrollWidth > element.clientWidth || element.scrollHeight > element.clientHeight + 1
      if (!cut || !element.textContent?.trim()) return false
      // Overflow alone is not enough: a scrolling box overflows too, but shows no ellipsis.
      const { textOverflow, webkitLineClamp } = getComputedStyle(element)
      return textOverflow === 'ellipsis' || webkitLineClamp !== 'none'
    }) ?? null
  )
}

/** Shows the whole of any text that ends in "…", wherever it stands in the window. One for all of them. */
export function CutTextTooltip() {
  const [element, setElement] = useState<HTMLElement | null>(null)

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined
    // The text last found. Moving about within it doesn't restart the timer, and since `hide`
    // leaves it set, a press or a key keeps the tooltip away while the pointer stays there.
    let over: HTMLElement | null = null
    const hide = () => {
      clearTimeout(timer)
      setElement(null)
    }
    const look = ({ target }: Event) => {
      const found = findCutText(target)
      if (found === over) return
      hide()
      over = found
      // Controls that have a tooltip of their own say what there is to say.
      if (found && !found.closest('[data-base-ui-tooltip-trigger], input, textarea, [contenteditable]'))
        timer = setTimeout(() => found.isConnected && setElement(found), REST_MS)
    }
    const page = document.documentElement
    page.addEventListener('pointerover', look)
    page.addEventListener('focusin', look)
    page.addEventListener('pointerleave', hide)
    // `scroll` does not bubble from inner elements, so only the capture phase brings it here. The
    // removal below must pass the same `true`.
    for (const event of ['pointerdown', 'keydown', 'scroll', 'focusout']) page.addEventListener(event, hide, true)
    return () => {
      clearTimeout(timer)
      page.removeEventListener('pointerover', look)
      page.removeEventListener('focusin', look)
      page.removeEventListener('pointerleave', hide)
      for (const event of ['pointerdown', 'keydown', 'scroll', 'focusout']) page.removeEventListener(event, hide, true)
    }
  }, [])

  if (!element) return null
  return (
    <BaseTooltip.Root open>
      <TooltipPopup anchor={element} side="bottom" align="start">
        {element.textContent}
      </TooltipPopup>
    </BaseTooltip.Root>
  )
}
