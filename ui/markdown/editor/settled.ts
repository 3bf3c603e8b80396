import type { EditorView } from '@milkdown/prose/view'

/**
 * To be called before a change that the user hasn't made: a key may just have moved the caret, which the editor hasn't heard
 * of yet, and would put back.
 */
export const readCaret = () => void document.dispatchEvent(new Event('selectionchange'))

/** Done when no letters are being composed, as Vietnamese ones are: the text mustn't change under them. */
export async function settled(view: EditorView): Promise<void> {
  while (view.composing && !view.isDestroyed) {
    await new Promise((resolve) => view.dom.addEventListener('compositionend', resolve, { once: true }))
    // The editor reads the composed letters shortly after.
    await new Promise((resolve) => setTimeout(resolve, 50))
  }
}
