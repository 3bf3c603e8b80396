let composition: Promise<unknown> = Promise.resolve()

window.addEventListener('compositionstart', () => {
  composition = new Promise((resolve) => {
    // A field that goes in the middle of a word tells of no end.
    for (const end of ['compositionend', 'focusout']) window.addEventListener(end, resolve, { once: true })
  })
})

/** Done when no letters are being composed, as Vietnamese ones are: a text that changes under them would have them twice. */
export const whenComposed = () => composition
