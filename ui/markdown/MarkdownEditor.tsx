/*
 * Renders a markdown editor whose core is loaded on demand, with a preview of the text in a
 * matching frame until then. The same preview element also goes to the core as a prop. Callers
 * hold a handle that passes each call on to the mounted core. Until the core has mounted, those
 * calls return a default or do nothing.
 */
import { lazy, Suspense, useImperativeHandle, useRef } from 'react'
import { useReadOnly } from '../field/sending.ts'
import { DEFAULT_BLOCK_LABELS } from './blockLabels.ts'
import { EditorFrame } from './EditorFrame.tsx'
import { EditorPreview } from './EditorPreview.tsx'
import type { MarkdownEditorHandle, MarkdownEditorProps } from './editorProps.ts'
import { MarkdownStyles } from './MarkdownStyles.tsx'

/**
 * `lazy` expects a module with a default export, so the named one is repacked.
 */
const MarkdownEditorCore = lazy(async () => {
  const { MarkdownEditorCore: component } = await import('./editor/MarkdownEditorCore.tsx')
  return { default: component }
})

/** Edits markdown as formatted text. The text can be read while the editor is loading. */
export function MarkdownEditor({
  variant = 'transparent',
  size = 'md',
  selectionToolbar = true,
  blockLabels = DEFAULT_BLOCK_LABELS,
  readOnly: mayNotEdit,
  toolbar = false,
  ref,
  ...others
}: MarkdownEditorProps) {
  const readOnly = useReadOnly(mayNotEdit)
  // While its form is being sent it stays, or all below it would move.
  const hasToolbar = toolbar && !mayNotEdit
  const core = useRef<MarkdownEditorHandle>(null)
  // The functions look up `core.current` at the moment of the call, so the handle can stay the
  // same object through loading and later renders. Before the core has mounted, `setMarkdown`,
  // `replaceText` and the like are dropped, not queued.
  useImperativeHandle(
    ref,
    () => ({
      getMarkdown: () => core.current?.getMarkdown() ?? '',
      setMarkdown: (markdown) => core.current?.setMarkdown(markdown),
      showMarkdown: (markdown) => core.current?.showMarkdown(markdown),
      settled: async () => core.current?.settled(),
      // Without a core the formatter returns its input unchanged.
      getFormatter: () => core.current?.getFormatter() ?? ((markdown) => markdown),
      embedFile: (file) => core.current?.embedFile(file),
      replaceText: (start, end, text) => core.current?.replaceText(start, end, text),
      focus: () => core.current?.focus(),
    }),
    [],
  )
  // These are read from `others` but stay in it, because the core and the preview need them too.
  const { minHeight, maxHeight, grow, style } = others
  const preview = <EditorPreview {...others} readOnly={readOnly} />
  return (
    <>
      <MarkdownStyles />
      <Suspense
        fallback={
          <EditorFrame
            {...{ variant, size, readOnly, minHeight, maxHeight, grow, style }}
            toolbar={hasToolbar && <div style={{ height: 28 }} />}
          >
            {preview}
          </EditorFrame>
        }
      >
        <MarkdownEditorCore
          {...{ variant, size, readOnly, selectionToolbar, blockLabels, preview }}
          {...others}
          toolbar={hasToolbar}
          ref={core}
        />
      </Suspense>
    </>
  )
}
