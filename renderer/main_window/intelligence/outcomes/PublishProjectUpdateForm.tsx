/*
 * Lets a person correct a proposed project update and publish it from a dialog. The editor starts
 * from text left earlier under the suggestion's id, or else from the proposed content, and each
 * reported change goes both to that draft and to the check that enables the button. On submit the
 * text is read straight from the editor, checked again, trimmed and sent with the chosen health
 * and the suggestion's id. Success marks the suggestion accepted and shows a toast.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { ProjectUpdateSuggestion } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { useMarkdownText } from '~/ui/field/useMarkdownText.ts'
import { MarkdownEditor } from '~/ui/markdown/MarkdownEditor.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { projectPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useDialogForm } from '../../core/page/dialogDraft.ts'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { RequestForm } from '../../core/page/RequestDialog.tsx'
import { ProjectHealthSelect } from '../../projects/ProjectHealthSelect.tsx'
import { useCreateProjectUpdateMutation } from '../../projects/projectUpdateMutations.ts'
import { useMarkAccepted } from './useAcceptance.tsx'

/**
 * Measured after trimming because the trimmed text is what gets sent: spaces alone don't count as
 * an update, and trailing blank lines don't use up the limit. A length equal to the limit passes.
 */
const isPublishable = (text: string) =>
  text.trim() !== '' && text.trim().length <= FIELD_LIMITS.projectUpdateContent.field.maxLength

/** The update as it was proposed, to be corrected before it goes out. */
export function PublishProjectUpdateForm({ suggestion }: { suggestion: ProjectUpdateSuggestion }) {
  const { t } = useLingui()
  const { workspace_id, project } = suggestion
  const project_id = suggestion.project_id ?? ''
  const toasts = useToastManager()
  const markAccepted = useMarkAccepted(suggestion)
  // A suggestion without a health starts as on_track, which is then sent unless another is picked.
  const [health, setHealth] = useState(suggestion.health ?? 'on_track')
  const { left = suggestion.content ?? '', keep } = useDialogForm<string>(`update:${suggestion.id}`)
  const text = useMarkdownText(left)
  // Judged once from the starting text, so that a complete proposal can be published without an
  // edit; later values come from the editor's onChange.
  const [canPublish, setCanPublish] = useState(() => isPublishable(left))
  const { mutateAsync } = useCreateProjectUpdateMutation({ workspace_id, id: project_id })
  const request = useDialogRequest({
    send: () =>
      mutateAsync({
        path: { workspace_id, project_id },
        body: {
          content: { body: text.read().trim(), attachments: [] },
          health,
          ref_project_update_suggestion_id: suggestion.id,
        },
      }),
    fields: ['health', 'content'],
    failureTitle: t`Couldn't publish update`,
    onSuccess: () => {
      markAccepted()
      toasts.add({ title: t`Update published`, type: 'success' })
    },
  })
  // The editor tells of a change after a pause.
  const submit = async () => {
    // canPublish can lag behind the typing, so the current text decides: text that has become
    // empty or too long since then is not sent.
    if (isPublishable(text.read())) await request.submit()
  }
  return (
    <RequestForm
      request={{ ...request, submit }}
      title={t`Publish update`}
      description={project && <AppLink href={projectPath(project)}>{project.name}</AppLink>}
      submitLabel={t`Publish update`}
      canSubmit={canPublish}
    >
      <Field name="health">
        <FieldLabel>{t`Health`}</FieldLabel>
        <ProjectHealthSelect appearance="default" value={health} onValueChange={setHealth} />
        <FieldError />
      </Field>
      <Field name="content">
        <FieldLabel>{t`Update`}</FieldLabel>
        <MarkdownEditor
          {...text.editorProps}
          onChange={(markdown) => {
            setCanPublish(isPublishable(markdown))
            keep(markdown)
          }}
          variant="prose"
          toolbar
          minHeight={96}
          imagesAsLinks
          placeholder={t`Write an update…`}
          inputProps={{ 'aria-label': t`Update` }}
        />
        <FieldError />
      </Field>
    </RequestForm>
  )
}
