/**
 * Fires a bubbling, cancelable paste event at the focused element, after the caller has filled the
 * fresh DataTransfer that goes with it.
 */
function pasteData(fill: (data: DataTransfer) => void): void {
  const clipboardData = new DataTransfer()
  fill(clipboardData)
  document.activeElement!.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
}

/** Pastes a text where the keyboard is. */
export const paste = (text: string) => pasteData((data) => data.setData('text', text))
export const pasteFile = (file: File) => pasteData(({ items }) => void items.add(file))
