import { flushSync } from 'react-dom'

/**
 * Waits for the end of a press, since a field that grows would move the button away that is being pressed. What the
 * button does then already finds the text done.
 */
function afterPress(run: () => void): void {
  const waiting = new AbortController()
  const finish = () => {
    if (!waiting.signal.aborted) run()
    waiting.abort()
  }
  window.addEventListener('click', finish, { capture: true, signal: waiting.signal })
  window.addEventListener('pointerup', () => setTimeout(finish), { signal: waiting.signal })
}

/** For a field that is left: makes a chip of the text that was typed last. */
export function finishText(commit: () => void): void {
  // The window itself has lost the focus, and the user will come back to the field.
  if (!document.hasFocus()) return
  if (document.querySelector(':active')) afterPress(() => flushSync(commit))
  else commit()
}
