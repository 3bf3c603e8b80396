import { lazy, Suspense, useImperativeHandle, useRef } from 'react'
import type { Components } from 'react-markdown'
import { DEFAULT_BLOCK_LABELS } from './blockLabels.ts'
import { EditorFrame } from './EditorFrame.tsx'
import type { MarkdownEditorHandle, MarkdownEditorProps } from './editorProps.ts'
import { MarkdownStyles } from './MarkdownStyles.tsx'
import { MarkdownPiece } from './view/MarkdownPiece.tsx'

const MarkdownEditorCore = lazy(async () => {
  const { MarkdownEditorCore: component } = await import('./editor/MarkdownEditorCore.tsx')
  return { default: component }
})

const IMAGES_AS_LINKS: Components = { img: ({ src, alt }) => <a href={src}>{alt || src}</a> }

/** Edits markdown as formatted text. The text can be read while the editor is loading. */
export function MarkdownEditor({
  variant = 'transparent',
  size = 'md',
  selectionToolbar = true,
  blockLabels = DEFAULT_BLOCK_LABELS,
  ref,
  ...others
}: MarkdownEditorProps) {
  const core = useRef<MarkdownEditorHandle>(null)
  useImperativeHandle(
    ref,
    () => ({
      getMarkdown: () => core.current?.getMarkdown() ?? '',
      setMarkdown: (markdown) => core.current?.setMarkdown(markdown),
      showMarkdown: (markdown) => core.current?.showMarkdown(markdown),
      settled: async () => core.current?.settled(),
      getFormatter: () => core.current?.getFormatter() ?? ((markdown) => markdown),
      embedFile: (file) => core.current?.embedFile(file),
      replaceText: (start, end, text) => core.current?.replaceText(start, end, text),
      focus: () => core.current?.focus(),
    }),
    [],
  )
  const { defaultValue = '', readOnly, minHeight, maxHeight, grow, style } = others
  const components = others.imagesAsLinks ? IMAGES_AS_LINKS : undefined
  const preview = (
    // A stop of the Tab key already: what is typed here meanwhile is for the editor.
    <div
      className="md-preview"
      {...(!readOnly && {
        role: 'textbox',
        tabIndex: 0,
        // An input method would go on writing in the field that one comes from.
        onFocus: () => getSelection()?.removeAllRanges(),
        'aria-label': others['aria-label'],
        ...others.inputProps,
        'aria-disabled': true,
      })}
    >
      <MarkdownPiece text={defaultValue} isArriving={false} components={components} />
    </div>
  )
  return (
    <>
      <MarkdownStyles />
      <Suspense
        fallback={
          <EditorFrame
            {...{ variant, size, readOnly, minHeight, maxHeight, grow, style }}
            toolbar={others.toolbar && !readOnly && <div style={{ height: 28 }} />}
          >
            {preview}
          </EditorFrame>
        }
      >
        <MarkdownEditorCore {...{ variant, size, selectionToolbar, blockLabels, preview }} {...others} ref={core} />
      </Suspense>
    </>
  )
}
