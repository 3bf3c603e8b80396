import { lazy, Suspense } from 'react'
import { DEFAULT_BLOCK_LABELS } from './blockLabels.ts'
import type { MarkdownEditorProps } from './editorProps.ts'
import { MarkdownStyles } from './MarkdownStyles.tsx'

const loadCore = () => import('./editor/MarkdownEditorCore.tsx')
const MarkdownEditorCore = lazy(async () => ({ default: (await loadCore()).MarkdownEditorCore }))

/** Edits markdown as formatted text. */
export function MarkdownEditor({
  variant = 'transparent',
  size = 'md',
  selectionToolbar = true,
  blockLabels = DEFAULT_BLOCK_LABELS,
  ...others
}: MarkdownEditorProps) {
  return (
    <>
      <MarkdownStyles />
      <Suspense>
        <MarkdownEditorCore {...{ variant, size, selectionToolbar, blockLabels }} {...others} />
      </Suspense>
    </>
  )
}
