const HIGHLIGHTED = '[data-highlighted]'

/**
 * The `ref` of a list of options. The headless lists remember the place of their highlight: when somebody else adds or
 * removes an option before it, Enter would choose another one than was chosen by the arrow keys.
 */
export function keepHighlight(list: HTMLElement | null): (() => void) | undefined {
  if (!list) return undefined
  const find = () => list.querySelector<HTMLElement>(HIGHLIGHTED)
  const readText = () => {
    const { activeElement } = document
    if (!(activeElement instanceof HTMLInputElement)) return ''
    // Then its options belong to an earlier text.
    return activeElement.ariaBusy === 'true' ? undefined : activeElement.value
  }
  const read = (option = find()) => ({
    option,
    place: option ? [...list.querySelectorAll('[role=option]')].indexOf(option) : -1,
    text: readText(),
  })
  let last = read()
  const observer = new MutationObserver((records) => {
    const now = read()
    const { option, place, text } = last
    const hasChanged = records.some(({ type }) => type === 'childList')
    last = now
    if (!hasChanged || !option || option === now.option || text === undefined || text !== now.text) return
    // A key may have moved it at the same moment.
    const isMoved = now.option !== null && now.place !== place
    if (isMoved || !option.isConnected) return
    last = read(option)
    // Nobody can set the highlight, but it follows the pointer.
    option.dispatchEvent(new MouseEvent('mousemove', { bubbles: true }))
  })
  observer.observe(list, { childList: true, subtree: true, attributeFilter: ['data-highlighted'] })
  return () => observer.disconnect()
}
