import { useEffect, useEffectEvent } from 'react'
import { keyOfLine, lineAround, readSelection } from '../lineElements.ts'
import { moveCaret } from './moveCaret.ts'
import { isOwnInput } from './nativeHistory.ts'
import type { TranscriptEditor } from './TranscriptEditor.ts'
import type { TranscriptLine } from '../transcriptLines.ts'

interface LineEditingOptions {
  list: HTMLElement | null
  viewport: HTMLElement | null
  editor: TranscriptEditor
  findLine: (key: string) => TranscriptLine | undefined
}

/**
 * Hears what is typed into the lines of the list, which are thousands, and takes it to the editor. React's own
 * `onBeforeInput` tells neither of undo nor of line breaks.
 */
export function useLineEditing({ list, viewport, editor, findLine }: LineEditingOptions): void {
  const takeText = useEffectEvent((element: HTMLElement) => {
    const line = findLine(keyOfLine(element))
    if (line) editor.type(line, element.textContent)
  })

  /** Tells whether the key is done with. */
  const takeKey = useEffectEvent((event: KeyboardEvent, element: HTMLElement): boolean => {
    const line = findLine(keyOfLine(element))
    if (!line) return false
    const text = element.textContent
    const { start, end } = readSelection(element) ?? { start: text.length, end: text.length }
    if (event.key === 'Enter') editor.split(line, text.slice(0, start), text.slice(end))
    else if (event.key === 'Backspace' && start === 0 && end === 0) editor.join(line, text)
    else return viewport !== null && moveCaret(event, element, viewport)
    return true
  })

  useEffect(() => {
    if (!list) return
    const events = new AbortController()
    const { signal } = events

    list.addEventListener(
      'keydown',
      (event) => {
        const { target, isComposing } = event
        // An input method takes its keys for itself, and so does the field in which a speaker is searched.
        if (isComposing || target instanceof HTMLInputElement) return
        const line = lineAround(target)
        if (takeHistoryKey(editor, event) || (line && takeKey(event, line))) event.preventDefault()
      },
      { signal },
    )
    list.addEventListener(
      'beforeinput',
      (event) => {
        if (!isOwnInput() && lineAround(event.target) && takeCommand(editor, event)) event.preventDefault()
      },
      { signal },
    )
    const hearText = (event: Event) => {
      const line = lineAround(event.target)
      const isUnfinished = event instanceof InputEvent && event.isComposing
      if (line && !isUnfinished && !isOwnInput()) takeText(line)
    }
    list.addEventListener('input', hearText, { signal })
    // No other event tells of the word that an input method leaves.
    list.addEventListener('compositionend', hearText, { signal })
    return () => events.abort()
  }, [list, editor])
}

function takeHistoryKey(editor: TranscriptEditor, { key, ctrlKey, metaKey, shiftKey }: KeyboardEvent): boolean {
  if (!(ctrlKey || metaKey) || key.toLowerCase() !== 'z') return false
  if (shiftKey) editor.redo()
  else editor.undo()
  return true
}

/** What comes from a menu instead of a key, or would bring more than text. Tells whether it is done with. */
function takeCommand(editor: TranscriptEditor, { inputType, data }: InputEvent): boolean {
  switch (inputType) {
    case 'historyUndo':
      editor.undo()
      return true
    case 'historyRedo':
      editor.redo()
      return true
    // The key has cut the line already, or ended a word of the input method.
    case 'insertLineBreak':
    case 'insertParagraph':
      return true
    default:
      if (!data || !/[\r\n]/.test(data)) return false
      // A line has one row.
      document.execCommand('insertText', false, data.replaceAll(/\s*[\r\n]\s*/g, ' '))
      return true
  }
}
