import { use, useCallback, useEffect, useRef, useState } from 'react'
import { MarkUnsentContext } from '~/ui/dialog/unsentDialog.ts'
import { useMarkdownText } from '~/ui/field/useMarkdownText.ts'
import { useKeptForm, type KeptForm } from '../useKeptState.ts'
import { DialogOpeningContext } from './requestDialog.ts'

/**
 * Keeps what is typed in a dialog until that is closed. If it never was, since the page has crashed or the sign-in has run
 * out, it is there again at the next opening.
 */
export function useDialogForm<Values>(key: string): KeptForm<Values> {
  const { open, isOpen } = use(DialogOpeningContext)!
  const { left, keep } = useKeptForm<Values>('dialogs', key)
  const mark = use(MarkUnsentContext)
  useEffect(() => {
    if (left !== undefined) mark(true)
  }, [left, mark])
  useEffect(() => {
    if (!open) keep(undefined)
  }, [open, keep])
  return {
    left,
    // The editor tells of a change after a pause.
    keep: useCallback((values) => void (isOpen() && keep(values)), [isOpen, keep]),
  }
}

/** A state of a dialog's form that is kept so. */
export function useDialogState<Value>(key: string, initial: Value) {
  const { left, keep } = useDialogForm<Value>(key)
  const [untouched] = useState(initial)
  const [value, setValue] = useState(left ?? untouched)
  useEffect(() => keep(value === untouched ? undefined : value), [keep, value, untouched])
  return [value, setValue] as const
}

interface NewTexts {
  title: string
  /** Markdown. */
  description: string
}

/** The title and the description of something new. They are no states: a letter would draw every picker anew. */
export function useNewTexts(key: string, given: NewTexts) {
  const { left = given, keep } = useDialogForm<NewTexts>(key)
  const typed = useRef(left)
  const [hasTitle, setHasTitle] = useState(left.title.trim() !== '')
  const { editorProps, read } = useMarkdownText(left.description)
  const change = (changes: Partial<NewTexts>) => {
    typed.current = { ...typed.current, ...changes }
    keep(typed.current)
  }
  return {
    hasTitle,
    readTitle: () => typed.current.title.trim(),
    readDescription: () => read().trim() || null,
    titleProps: {
      defaultValue: left.title,
      onValueChange(title: string) {
        change({ title })
        setHasTitle(title.trim() !== '')
      },
    },
    descriptionProps: { ...editorProps, onChange: (description: string) => change({ description }) },
  }
}
