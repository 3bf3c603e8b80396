const PATIENCE_MS = 10_000

const WRITABLE = 'input, textarea, [contenteditable=true]'
/** What has the focus while something is on its way. */
const PLACES = 'body, main, [role$=dialog], [role=status]'
/** Controls that wait for an answer take no key, though they keep the browser from acting on it. */
const BUSY = '[aria-disabled=true]'

const ENTER = { key: 'Enter', keyCode: 13, bubbles: true, cancelable: true }

let opened = 0

/** For what takes a while to open: until the function that this gives is called, letters are for it, not for a link. */
export function startOpening(): () => void {
  opened += 1
  return () => void (opened -= 1)
}

/**
 * Quick hands go on typing while the page or dialog that they have opened is still on its way. For a whole window: what
 * nothing has taken by then is written into the field that gets the focus.
 */
export function typeAhead(): () => void {
  const listening = new AbortController()
  const { signal } = listening
  let text = ''
  let last: { event: KeyboardEvent; isBusy: boolean } | undefined

  const forget = () => void (text = '')
  /** Only once all have heard a key is it known whether it was for one of them. */
  const forgetTaken = (now: number) => {
    if (!last || now - last.event.timeStamp > PATIENCE_MS || (last.event.defaultPrevented && !last.isBusy)) forget()
  }
  const keep = (event: KeyboardEvent) => {
    const { key, isTrusted, ctrlKey, metaKey, altKey } = event
    if (key === 'Shift' || !isTrusted) return
    forgetTaken(event.timeStamp)
    const target = event.target as Element
    const isText = (key.length === 1 || key === 'Enter') && !ctrlKey && !metaKey && !altKey
    const isOpening = opened > 0 && isText && !target.matches(WRITABLE)
    if (isOpening) event.preventDefault()
    const isBusy = isOpening || target.matches(BUSY)
    text = isText && (isBusy || target.matches(PLACES)) ? text + (key === 'Enter' ? '\n' : key) : ''
    last = { event, isBusy }
  }
  const write = (field: Element) => {
    // What comes before the first letter was for a button or the page.
    text = text.trimStart()
    while (text !== '' && document.activeElement === field) {
      const [line, ...others] = text.split('\n')
      text = others.join('\n')
      if (line) document.execCommand('insertText', false, line)
      // It may lead to another field, which then takes the rest.
      if (others.length > 0) field.dispatchEvent(new KeyboardEvent('keydown', ENTER))
    }
  }
  const follow = ({ target, timeStamp }: FocusEvent) => {
    forgetTaken(timeStamp)
    // Who gives the focus may also select what stands there.
    if ((target as Element).matches(WRITABLE)) queueMicrotask(() => write(target as Element))
  }
  window.addEventListener('keydown', keep, { signal })
  window.addEventListener('pointerdown', forget, { signal, capture: true })
  window.addEventListener('focusin', follow, { signal })
  return () => listening.abort()
}
