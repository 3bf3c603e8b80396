import { use, useRef, useState, type KeyboardEvent } from 'react'
import { leaveField } from '../focus/leaveField.ts'
import { afterPress } from './afterPress.ts'
import { TextSaver, type ReadStored, type SaveText } from './TextSaver.ts'
import { OlderTextsContext } from './olderTexts.ts'
import { useUnsavedText } from './unsavedText.ts'
import { useLastSave, type TextDraft } from './useLastSave.ts'
import { useTextStore } from './useTextStore.ts'

export interface SavedTextOptions {
  /** The stored text. */
  value: string
  /** Sends the trimmed text. Await the mutation (`mutateAsync`), so that a refusal is known here. */
  onSave: SaveText
  /** An emptied field goes back to the stored text. */
  required?: boolean
  /** Reads what is stored by now, so that what others have written meanwhile is kept when the text is saved. */
  readStored?: ReadStored
  /** Keeps on the device what can't be saved. */
  openDraft?: () => TextDraft
  /** Enter begins a new line, instead of leaving the field. */
  multiline?: boolean
  /** False keeps the text in the field, unsaved. The caller tells the user why. */
  validate?: (text: string) => boolean
  /** Shows the stored text again as soon as the field is left, whatever becomes of the request. */
  dropOnLeave?: boolean
  /** Doesn't take over a newer stored text before the field is next left. */
  still?: boolean
  /** The field was left: nothing is being typed any more. */
  onDone?: () => void
}

/**
 * A field that saves by itself when it is left. Use `SavedTextInput` for the usual one-line field, and this for one of
 * another look: spread `fieldProps` on its input.
 */
export function useSavedText(options: SavedTextOptions) {
  const { required = false, multiline = false, validate, dropOnLeave, still, onDone } = options
  // A record may lack even its name.
  const value = options.value ?? ''
  // Begins with the first change: a click in and out again must not send what a colleague has replaced since.
  const [typed, setTyped] = useState<string | null>(null)
  const [held, setHeld] = useState(value)
  const [accepted, setAccepted] = useState<{ text: string; over: string } | null>(null)
  const [saver] = useState(() => ({ current: new TextSaver(value) }))
  const latest = useRef<string | null>(null)
  // It stands in for the stored text until a newer one comes, which may be the one from before.
  if (accepted && accepted.over !== value) setAccepted(null)
  const stored = still ? held : (accepted?.text ?? value)
  const store = useTextStore(options.onSave, options.readStored, !multiline)
  const isOlder = use(OlderTextsContext)
  useUnsavedText(typed !== null)

  const type = (text: string | null) => {
    if (latest.current === null && text !== null) {
      saver.current.rebase(stored)
      void saver.current.lookUp(store)
    }
    latest.current = text
    setTyped(text)
    keepUnsaved()
  }

  /** The typed text when it has to be sent: nothing when it changes nothing or `validate` refuses it. */
  const readChange = (): { text?: string; refused?: boolean } => {
    const text = latest.current?.trim()
    if (text === undefined || (required && text === '') || !saver.current.isUnsaved(text)) return {}
    return validate && !validate(text) ? { refused: true } : { text }
  }

  const send = async (text: string): Promise<void> => {
    if (!(await saver.current.save(text, store))) {
      if (await saver.current.isBack(store, () => readChange().text !== undefined)) void send(readChange().text!)
      return
    }
    setAccepted({ text, over: value })
    setHeld(text)
    if (latest.current?.trim() === text) type(null)
    if (await saver.current.hasBeenLost(store)) void send(text)
  }

  /** Saves what was typed. False when it stays in the field, refused by `validate`. */
  const commit = (): boolean => {
    const { text, refused } = readChange()
    if (refused) return false
    if (text === undefined) setHeld(value)
    else void send(text)
    if (text === undefined || dropOnLeave) type(null)
    return true
  }

  const keepUnsaved = useLastSave({ saver, store, openDraft: options.openDraft, readChange, save: send })

  const cancel = () => type(null)

  return {
    text: typed ?? stored,
    setText: type,
    isTyping: typed !== null,
    commit,
    cancel,
    fieldProps: {
      ...(isOlder && { readOnly: true }),
      value: typed ?? stored,
      onValueChange: type,
      onBlur: () => {
        // A window that loses the focus takes it from its fields too, and gives it back.
        if (document.hasFocus()) afterPress(() => commit() && onDone?.())
      },
      onKeyDown: (event: KeyboardEvent<HTMLElement>) => {
        if (event.nativeEvent.isComposing) return
        if (event.key === 'Escape') cancel()
        else if (event.key !== 'Enter' || multiline) return
        event.preventDefault()
        event.stopPropagation()
        const { refused } = readChange()
        leaveField(event.currentTarget)
        if (refused) event.currentTarget.focus()
      },
    },
  }
}
