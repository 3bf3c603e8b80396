import { useEffect, useState } from 'react'
import { Tooltip as BaseTooltip } from '@base-ui/react/tooltip'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles } from '../scales.ts'
import { radii, spacing } from '../tokens.stylex'
import { TooltipPopup, type TooltipPlacement } from './TooltipPopup.tsx'

const REST_MS = 500

interface Found extends TooltipPlacement {
  element: HTMLElement
  text: string | null | undefined
  /** Does the same as a press. */
  letter?: string
}

/** The cut text under the pointer, or the one that a focused control shows. */
function findCutText(target: HTMLElement): HTMLElement | undefined {
  // Of a table's row only what it is called by: the rest would come up row after row.
  const shown = target.role === 'row' ? target.querySelector<HTMLElement>('[role=cell]') : target
  const candidates = target.matches(':focus-visible')
    ? [shown, ...(shown?.querySelectorAll<HTMLElement>('span, div') ?? [])]
    : [target, target.parentElement, target.parentElement?.parentElement]
  return candidates.find((element): element is HTMLElement => {
    if (!element) return false
    const cut = element.scrollWidth > element.clientWidth || element.scrollHeight > element.clientHeight + 1
    if (!cut || !element.textContent?.trim()) return false
    const { textOverflow, webkitLineClamp } = getComputedStyle(element)
    return textOverflow === 'ellipsis' || webkitLineClamp !== 'none'
  })
}

function find(target: EventTarget | null, byFocus: boolean): Found | null {
  if (!(target instanceof HTMLElement)) return null
  const hinted = target.closest<HTMLElement>('[data-hint]')
  if (hinted) {
    // A press gives the focus too, and says that the hint isn't needed.
    if (byFocus && !target.matches(':focus-visible')) return null
    const letter = hinted.closest<HTMLElement>('[data-key]')?.dataset.key
    return { element: hinted, text: hinted.dataset.hint, letter }
  }
  const cut = findCutText(target)
  // Controls that have a tooltip of their own say what there is to say.
  if (!cut || cut.closest('[data-base-ui-tooltip-trigger], input, textarea, [contenteditable]')) return null
  return { element: cut, text: cut.textContent, side: 'bottom', align: 'start' }
}

/**
 * One tooltip for the whole window. It shows all of any text that ends in "…", and the `data-hint` of controls that stand
 * in long lists, where a tooltip for each would cost too much; with it the letter of the `data-key` that they stand in.
 */
export function WindowTooltip() {
  const [shown, setShown] = useState<Found | null>(null)

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined
    let over: HTMLElement | undefined
    const hide = () => {
      clearTimeout(timer)
      setShown(null)
    }
    const look = ({ target, type }: Event) => {
      const found = find(target, type === 'focusin')
      if (found?.element === over) return
      hide()
      over = found?.element
      if (found) timer = setTimeout(() => found.element.isConnected && setShown(found), REST_MS)
    }
    const page = document.documentElement
    page.addEventListener('pointerover', look)
    page.addEventListener('focusin', look)
    page.addEventListener('pointerleave', hide)
    for (const event of ['pointerdown', 'keydown', 'scroll', 'focusout']) page.addEventListener(event, hide, true)
    return () => {
      clearTimeout(timer)
      page.removeEventListener('pointerover', look)
      page.removeEventListener('focusin', look)
      page.removeEventListener('pointerleave', hide)
      for (const event of ['pointerdown', 'keydown', 'scroll', 'focusout']) page.removeEventListener(event, hide, true)
    }
  }, [])

  if (!shown) return null
  const { element, text, letter, ...placement } = shown
  return (
    <BaseTooltip.Root open>
      <TooltipPopup anchor={element} {...placement}>
        {text}
        {letter && <kbd {...stylex.props(typographyStyles.caption, styles.letter)}>{letter}</kbd>}
      </TooltipPopup>
    </BaseTooltip.Root>
  )
}

const styles = stylex.create({
  letter: {
    display: 'inline-block',
    minWidth: 16,
    marginInlineStart: spacing.md,
    textAlign: 'center',
    borderRadius: radii.xs,
    backgroundColor: 'color-mix(in srgb, currentColor 20%, transparent)',
  },
})
