import { selectInLine, type LineSelection } from '../lineElements.ts'

let isPreparing = false

/** The input comes from `offerNativeHistory`, and nobody typed it. */
export const isOwnInput = (): boolean => isPreparing

/**
 * The application's menu tells of Undo and Redo only while the browser has something of its own to undo and to redo.
 * So it gets both, in the line that has the caret; they are never carried out.
 */
export function offerNativeHistory(line: HTMLElement, caret: LineSelection): void {
  isPreparing = true
  document.execCommand('insertText', false, '.')
  document.execCommand('delete')
  // Or the next letter would belong to the same step.
  selectInLine(line, caret)
  document.execCommand('insertText', false, '.')
  document.execCommand('undo')
  isPreparing = false
}
