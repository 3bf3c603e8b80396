import { useEffect, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { SummaryTemplateEditor, type SummaryTemplateEditorProps } from './SummaryTemplateEditor.tsx'
import { useSummaryTemplateQuery, useSummaryTemplateSectionsQuery } from './summaryTemplateHooks.ts'
import { waitForTemplateSave } from './TemplateSaver.ts'

export interface SummaryTemplateEditorLoaderProps extends Pick<SummaryTemplateEditorProps, 'onCreated' | 'onDeleted'> {
  workspaceId: Id
  templateId: Id
}

/**
 * Opens a template as the service has it by now. The page's copy may be older than a colleague's change, or than the
 * user's own last one, and the next save would write the old text back.
 */
export function SummaryTemplateEditorLoader({ workspaceId, templateId, ...editor }: SummaryTemplateEditorLoaderProps) {
  const { t } = useLingui()
  const [isSaved, setSaved] = useState(false)
  useEffect(() => {
    let isGone = false
    void waitForTemplateSave(templateId).then(() => isGone || setSaved(true))
    return () => {
      isGone = true
    }
  }, [templateId])

  const reading = { enabled: isSaved, staleTime: 0, refetchOnMount: 'always' } as const
  const template = useSummaryTemplateQuery(workspaceId, templateId, reading)
  const sections = useSummaryTemplateSectionsQuery(workspaceId, templateId, reading)
  const isRead = isSaved && [template, sections].every((query) => query.isFetchedAfterMount && !query.isFetching)
  // Once it is filled, the editor stays as it is, whatever becomes of later reads.
  const [isOpen, setOpen] = useState(false)
  const error = template.error ?? sections.error
  if (isRead && !error && !isOpen) setOpen(true)

  if ((isOpen || (isRead && !error)) && template.data && sections.data) {
    return <SummaryTemplateEditor template={template.data} sections={sections.data} {...editor} />
  }
  return error && isRead ? (
    <LoadErrorState fill title={t`Couldn't load template`} error={error} />
  ) : (
    <LoadingState fill label={t`Loading template`} />
  )
}
