import { useRef, type ComponentProps } from 'react'
import type { MarkdownEditorHandle } from '../markdown/editorProps.ts'
import type { MarkdownEditor } from '../markdown/MarkdownEditor.tsx'

/**
 * The text of a markdown editor in a form, read at the moment of sending: `onChange` comes after a pause, too late for
 * whoever types and submits at once. Spread `editorProps` on the `MarkdownEditor`.
 */
export function useMarkdownText(initial = '') {
  const handle = useRef<MarkdownEditorHandle>(null)
  const unchanged = useRef<string>(undefined)

  /** As long as nothing is changed, the text that the editor began with, letter for letter: it writes its own form. */
  function read(): string {
    const text = handle.current?.getMarkdown()
    return unchanged.current === undefined || text === undefined || text === unchanged.current ? initial : text
  }

  const editorProps = {
    ref: handle,
    defaultValue: initial,
    onReady: () => void (unchanged.current = handle.current?.getMarkdown()),
  } satisfies ComponentProps<typeof MarkdownEditor>

  return { read, handle, editorProps }
}
