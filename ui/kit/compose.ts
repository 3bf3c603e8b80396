import { cdp } from 'vitest/browser'

/** For tests: types into the focused field through an input method, which leaves the word open. */
export async function compose(word: string) {
  for (let end = 1; end <= word.length; end++) {
    await cdp().send('Input.imeSetComposition', { text: word.slice(0, end), selectionStart: end, selectionEnd: end })
  }
}

/** Ends the word, as a space does. */
export async function endComposition(word: string) {
  await cdp().send('Input.insertText', { text: word })
}
