let isDue = false

/** Before what leads to the sidebar goes with its page: if the focus is in it, the next page's trigger gets it. */
export function giveFocusAway(element: Element | null): void {
  if (element?.contains(document.activeElement)) isDue = true
}

export function takeFocusOver(trigger: HTMLElement): void {
  if (isDue && document.activeElement === document.body) trigger.focus()
  isDue = false
}
