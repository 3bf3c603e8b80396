import { flushSync } from 'react-dom'
import { afterPress } from '../field/afterPress.ts'

/** For a field that is left: makes a chip of the text that was typed last. What a button does then already finds it. */
export function finishText(commit: () => void): void {
  // The window itself has lost the focus, and the user will come back to the field.
  if (document.hasFocus()) afterPress(() => flushSync(commit))
}
