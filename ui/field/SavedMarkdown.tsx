import { use, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import type { MarkdownEditorHandle, MarkdownEditorProps } from '../markdown/editorProps.ts'
import { MarkdownEditor } from '../markdown/MarkdownEditor.tsx'
import { OlderTextsContext } from './olderTexts.ts'
import { TextSaver, type ReadStored, type SaveText } from './TextSaver.ts'
import { useUnsavedText } from './unsavedText.ts'
import { useLastSave, type TextDraft } from './useLastSave.ts'
import { useTextStore } from './useTextStore.ts'

/** The editor tells of a change so long after the last key. */
const EDITOR_DELAY_MS = 200

export type SavedMarkdownProps = Omit<MarkdownEditorProps, 'defaultValue' | 'ref' | 'onBlur'> & {
  /** The stored text. */
  value: string
  /** Sends the trimmed text. Await the mutation (`mutateAsync`), so that a refusal is known here. */
  onSave: SaveText
  /** Doesn't take over a newer stored text. */
  still?: boolean
  /** Reads what is stored by now, so that what others have written meanwhile is kept when the text is saved. */
  readStored?: ReadStored
  /** Called when the editor comes; the draft is closed once the last save after its end is over. */
  openDraft?: () => TextDraft
  /** Also saves when nothing has been typed for so long, in ms. */
  autosaveDelay?: number
}

/**
 * A description or note that is edited in place and saves by itself when it is left. Give it the record's id as `key`,
 * or the text of one is saved into the next.
 */
export function SavedMarkdown({
  value,
  onSave,
  still = false,
  readStored,
  openDraft,
  autosaveDelay,
  readOnly = false,
  onReady,
  onChange,
  ...editor
}: SavedMarkdownProps) {
  const isOlder = use(OlderTextsContext)
  const [initial] = useState(value)
  const handle = useRef<MarkdownEditorHandle>(null)
  const saver = useRef<TextSaver>(null)
  const [isUnsaved, setUnsaved] = useState(false)
  useUnsavedText(isUnsaved)
  const store = useTextStore(onSave, readStored)
  const autosave = useRef<ReturnType<typeof setTimeout>>(undefined)
  /** The last stored text that the editor has met, and the last one that has come. */
  const met = useRef(value)
  const latest = useRef(value)
  useLayoutEffect(() => void (latest.current = value), [value])

  const readChange = () => {
    const text = handle.current?.getMarkdown()
    if (text === undefined || !saver.current) return undefined
    return saver.current.isUnsaved(text) ? { text } : {}
  }

  const save = async () => {
    clearTimeout(autosave.current)
    const text = keepUnsaved()
    if (text === undefined || !saver.current) return
    setUnsaved(true)
    const isSaved = await saver.current.save(text, store)
    // What came during the save is older than its result.
    if (isSaved && !saver.current.isLatest(latest.current)) met.current = latest.current
    const isStillUnsaved = () => keepUnsaved() !== undefined
    setUnsaved(isStillUnsaved())
    const { current } = saver
    if (await (isSaved ? current.hasBeenLost(store) : current.isBack(store, isStillUnsaved))) void save()
  }
  const keepUnsaved = useLastSave({ saver, store, openDraft, readChange, save: () => void save() })

  const takeOver = useEffectEvent(() => {
    const { current: editorHandle } = handle
    if (!saver.current || !editorHandle || value === met.current) return
    saver.current.learn(value)
    if (still || saver.current.isUnsaved(editorHandle.getMarkdown())) return
    met.current = value
    if (editorHandle.getMarkdown().trim() !== value.trim()) editorHandle.showMarkdown(value)
    saver.current.rebase(value)
  })
  // What others have written may come while the own text is being saved, and then shows afterwards.
  const [isReady, setReady] = useState(false)
  useEffect(() => {
    let isLatest = true
    void handle.current?.settled().then(() => isLatest && takeOver())
    return () => void (isLatest = false)
  }, [value, isUnsaved, isReady])

  return (
    <MarkdownEditor
      {...editor}
      ref={handle}
      defaultValue={initial}
      readOnly={readOnly || isOlder}
      onReady={(ready) => {
        saver.current = new TextSaver(initial, handle.current?.getFormatter())
        setReady(true)
        onReady?.(ready)
      }}
      onChange={(text) => {
        onChange?.(text)
        const isNew = keepUnsaved() !== undefined
        if (isNew && !isUnsaved) void saver.current?.lookUp(store)
        setUnsaved(isNew)
        if (autosaveDelay === undefined) return
        clearTimeout(autosave.current)
        autosave.current = setTimeout(() => void save(), autosaveDelay - EDITOR_DELAY_MS)
      }}
      onBlur={(event) => {
        if (!event.currentTarget.contains(event.relatedTarget) && document.hasFocus()) void save()
      }}
    />
  )
}
