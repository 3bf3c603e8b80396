import { useCallback, useState } from 'react'
import type { Id, SummaryTemplate } from '~/api/index.ts'

interface Selection {
  /** The editor's React key: a new one stays while its template is saved for the first time. */
  editorKey: string
  templateId: Id | null
  isCreating: boolean
}

interface TemplateSelectionOptions {
  /** Nothing while they are loading. */
  templates: readonly SummaryTemplate[] | undefined
  isSearching: boolean
}

/** Which template the manager shows. Without any it is a new one. */
export function useTemplateSelection({ templates, isSearching }: TemplateSelectionOptions) {
  const [newCount, setNewCount] = useState(0)
  const [selection, setSelection] = useState<Selection>({ editorKey: 'new-0', templateId: null, isCreating: false })
  const { editorKey, templateId, isCreating } = selection

  const select = useCallback(
    (id: Id) =>
      setSelection((current) =>
        current.templateId === id ? current : { editorKey: id, templateId: id, isCreating: false },
      ),
    [],
  )
  if (templateId === null && !isCreating && !isSearching && templates) {
    const [first] = templates
    if (first) select(first.id)
    else setSelection({ ...selection, isCreating: true })
  }

  const createNew = () => {
    setNewCount(newCount + 1)
    setSelection({ editorKey: `new-${newCount + 1}`, templateId: null, isCreating: true })
  }

  /** By the editor with this key. Whoever has gone on to another template stays there. */
  const openCreated = (key: string, { id }: SummaryTemplate) =>
    setSelection((current) => {
      if (current.editorKey !== key) return current
      const isNew = current.templateId === null
      return { editorKey: isNew ? key : id, templateId: id, isCreating: false }
    })

  const leaveDeleted = (id: Id) => {
    const next = templates?.find((template) => template.id !== id)
    if (next) select(next.id)
    else createNew()
  }

  return {
    editorKey,
    templateId,
    isShowingNewTemplate: isCreating || templateId === null,
    select,
    createNew,
    openCreated,
    leaveDeleted,
  }
}
