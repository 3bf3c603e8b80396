import { cdp } from 'vitest/browser'

/** For tests: types into the focused field through an input method, which leaves the word open. */
export async function compose(word: string) {
  for (let end = 1; end <= word.length; end++) {
    // The method has taken the key, and so the page isn't told which it was.
    await cdp().send('Input.dispatchKeyEvent', { type: 'rawKeyDown', key: 'Process', windowsVirtualKeyCode: 229 })
    await cdp().send('Input.imeSetComposition', { text: word.slice(0, end), selectionStart: end, selectionEnd: end })
  }
}

/** Ends the word, as a space does. */
export async function endComposition(word: string) {
  await cdp().send('Input.insertText', { text: word })
}
