import { use, useEffectEvent, useLayoutEffect, useRef, type RefObject } from 'react'
import { newParagraphs } from './mergeTexts.ts'
import type { TextSaver, TextStore } from './TextSaver.ts'
import { UnsavedTextContext, useSaveBeforeLeaving } from './unsavedText.ts'

/** Keeps on the device what isn't saved yet. */
export interface TextDraft {
  keep: (text: string) => void
  close: () => void
}

export interface LastSaveOptions {
  saver: RefObject<TextSaver | null>
  store: TextStore
  /** Called when the field comes; the draft is closed once the last save after its end is over. */
  openDraft: (() => TextDraft) | undefined
  /** Gives the text that is still to be saved, if there is one, and nothing while that can't be told. */
  readChange: () => { text?: string } | undefined
  /** Saves it while the field stays. */
  save: (text: string) => unknown
}

/**
 * Saves a field's text when its window or page is left and when the field goes. The function that it returns gives the
 * text that is still to be saved, and keeps that on the device.
 */
export function useLastSave({ saver, store, openDraft, readChange, save }: LastSaveOptions): () => string | undefined {
  const draft = useRef<TextDraft>(undefined)
  const hold = use(UnsavedTextContext)
  const keepUnsaved = () => {
    const change = readChange()
    if (change && saver.current) draft.current?.keep(newParagraphs(saver.current.stored, change.text ?? ''))
    return change?.text
  }

  useSaveBeforeLeaving((going) => {
    const text = keepUnsaved()
    if (text === undefined) return
    if (going) saver.current?.saveNow(text, store)
    else save(text)
  })

  const open = useEffectEvent(() => (draft.current = openDraft?.()))
  const saveAtUnmount = useEffectEvent(async () => {
    const text = keepUnsaved() ?? saver.current?.justSaved
    const { current: left } = draft
    if (text !== undefined) {
      const release = hold()
      if (await saver.current?.saveLast(text, store)) left?.keep('')
      release()
    }
    left?.close()
  })
  // An editor's handle is empty once it has gone, so this can't wait for an ordinary effect's end.
  useLayoutEffect(() => {
    open()
    return () => void saveAtUnmount()
  }, [])
  return keepUnsaved
}
