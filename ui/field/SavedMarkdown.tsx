import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { useMayPass } from '../error-text.ts'
import type { MarkdownEditorHandle, MarkdownEditorProps } from '../markdown/editorProps.ts'
import { MarkdownEditor } from '../markdown/MarkdownEditor.tsx'
import { mergeTexts } from './mergeTexts.ts'
import { TextSaver, type SaveText } from './TextSaver.ts'
import { useSaveBeforeLeaving, useUnsavedText } from './unsaved-text.ts'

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
  readStored?: () => Promise<string>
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
  autosaveDelay,
  readOnly = false,
  onReady,
  onChange,
  ...editor
}: SavedMarkdownProps) {
  const [initial] = useState(value)
  const handle = useRef<MarkdownEditorHandle>(null)
  // The editor writes markdown in its own form: what it gives when ready is the stored text.
  const saver = useRef<TextSaver>(null)
  const [isUnsaved, setUnsaved] = useState(false)
  useUnsavedText(isUnsaved)
  const mayPass = useMayPass()
  const autosave = useRef<ReturnType<typeof setTimeout>>(undefined)

  // The stored text that the editor's was made of, in the service's own form.
  const origin = useRef(value)

  const send: SaveText = async (text, ...moment) => {
    const mine = text.trim()
    if (!readStored) return onSave(mine, ...moment)
    const stored = moment[0]?.going ? value : await readStored()
    const base = saver.current?.stored.trim() ?? ''
    return onSave(stored === origin.current ? mine : mergeTexts(base, mine, stored.trim()), ...moment)
  }
  const isToSave = (text: string) => !readOnly && saver.current?.isUnsaved(text) === true
  const readUnsaved = () => {
    const text = handle.current?.getMarkdown()
    return text !== undefined && isToSave(text) ? text : undefined
  }

  const save = async () => {
    clearTimeout(autosave.current)
    const text = readUnsaved()
    if (text === undefined || !saver.current) return
    setUnsaved(true)
    await saver.current.save(text, send)
    setUnsaved(readUnsaved() !== undefined)
  }
  const saveAtUnmount = useEffectEvent(() => {
    clearTimeout(autosave.current)
    const text = readUnsaved()
    if (text !== undefined) void saver.current?.saveLast(text, send, mayPass, readStored !== undefined)
  })

  useSaveBeforeLeaving((going) => {
    const text = readUnsaved()
    if (!going) void save()
    else if (text !== undefined) saver.current?.saveNow(text, send)
  })

  // Its handle is empty once the editor has gone, so this can't wait for an ordinary effect's end.
  useLayoutEffect(() => () => saveAtUnmount(), [])

  const takeOver = (stored: string) => {
    const { current: editorHandle } = handle
    if (still || !saver.current || !editorHandle || stored === origin.current) return
    // Also of somebody who may no longer save it: they can still copy it.
    if (saver.current.isUnsaved(editorHandle.getMarkdown())) return
    origin.current = stored
    // The answer to its own save.
    if (editorHandle.getMarkdown().trim() === stored.trim()) return
    editorHandle.setMarkdown(stored)
    saver.current.rebase(editorHandle.getMarkdown())
  }
  const onStored = useEffectEvent(takeOver)
  // What others have written may come while the own text is being saved, and then shows afterwards.
  useEffect(() => onStored(value), [value, isUnsaved])

  return (
    <MarkdownEditor
      {...editor}
      ref={handle}
      defaultValue={initial}
      readOnly={readOnly}
      onReady={(ready) => {
        saver.current = new TextSaver(handle.current?.getMarkdown() ?? '')
        // It may have changed while the editor was loading.
        takeOver(value)
        onReady?.(ready)
      }}
      onChange={(text) => {
        onChange?.(text)
        setUnsaved(isToSave(text))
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
