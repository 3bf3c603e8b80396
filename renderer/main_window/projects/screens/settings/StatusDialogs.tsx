/*
 * Three dialogs create, edit and delete a status, and one set of components serves the statuses of
 * projects and those of a team's tasks. The create and edit dialogs wrap a form in RequestDialog;
 * the form holds the typed texts, shows them through StatusFields and hands a send function to
 * useDialogRequest, which gets the toast for success and the title for failure. Deleting has
 * nothing to type, so it goes through ConfirmDialog instead. The hooks from statusRequests.ts
 * choose the endpoint, so nothing here branches on the kind of status except the wording of the
 * delete warning.
 */
import { useLingui } from '@lingui/react/macro'
import type { StatusCategory } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Textarea } from '~/ui/field/Textarea.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useDialogEdits } from '../../../core/edits/useEdits.ts'
import { FIELD_LIMITS } from '../../../core/limits/fieldLimits.ts'
import { ConfirmDialog } from '../../../core/page/ConfirmDialog.tsx'
import { useDialogState } from '../../../core/page/dialogDraft.ts'
import { useDialogRequest } from '../../../core/page/requestDialog.ts'
import { RequestDialog, RequestForm, type RequestDialogProps } from '../../../core/page/RequestDialog.tsx'
import { STATUS_CATEGORY_LABELS } from '../../../tasks/taskLabels.ts'
import {
  isTaskStatus,
  useCreateStatus,
  useDeleteStatus,
  useUpdateStatus,
  type AnyStatus,
  type StatusPlace,
} from './statusRequests.ts'

type OpenState = Pick<RequestDialogProps, 'open' | 'onOpenChange'>

/**
 * These match the name props of the two Field elements in StatusFields and the keys of the request
 * bodies. A field that is renamed has to be renamed in all three places.
 */
const FIELDS = ['name', 'description']

interface StatusFieldsProps {
  name: string
  onNameChange: (name: string) => void
  namePlaceholder?: string
  description: string
  onDescriptionChange: (description: string) => void
}

/**
 * Holds no state of its own: the form above owns both texts, so creating and editing can keep them
 * in different ways. The lengths and other limits of the inputs come from FIELD_LIMITS for both
 * forms.
 */
function StatusFields({ name, onNameChange, namePlaceholder, description, onDescriptionChange }: StatusFieldsProps) {
  const { t } = useLingui()
  return (
    <>
      <Field name="name">
        <FieldLabel required>{t`Name`}</FieldLabel>
        <TextInput
          value={name}
          onValueChange={onNameChange}
          placeholder={namePlaceholder}
          {...FIELD_LIMITS.projectStatusName.field}
        />
        <FieldError />
      </Field>
      <Field name="description">
        <FieldLabel>{t`Description`}</FieldLabel>
        <Textarea
          rows={3}
          value={description}
          onValueChange={onDescriptionChange}
          placeholder={t`Describe when to use this status`}
          {...FIELD_LIMITS.projectStatusDescription.field}
        />
        <FieldError />
      </Field>
    </>
  )
}

export interface CreateStatusDialogProps extends OpenState {
  category: StatusCategory
  place: StatusPlace
}

export const CreateStatusDialog = ({ category, place, ...dialog }: CreateStatusDialogProps) => (
  <RequestDialog {...dialog}>
    <CreateStatusForm category={category} place={place} />
  </RequestDialog>
)

function CreateStatusForm({ category, place }: Pick<CreateStatusDialogProps, 'category' | 'place'>) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const create = useCreateStatus(place)
  // The key names the category and the team, or the workspace for project statuses, so a draft
  // begun under one category or team does not turn up under another. Both texts live in one object
  // that is replaced as a whole, which is why each handler below passes the other text along.
  const [{ name, description }, setTexts] = useDialogState(`status:${category}:${place.teamId ?? place.workspaceId}`, {
    name: '',
    description: '',
  })
  const request = useDialogRequest({
    // Spaces around the texts are dropped, and a description that is blank after that is sent as
    // null rather than as an empty string. "  Not worth it " with no description becomes the name
    // "Not worth it" and the description null.
    send: () => create({ name: name.trim(), category, description: description.trim() || null }),
    fields: FIELDS,
    failureTitle: t`Couldn't create status`,
    onSuccess: () => toasts.add({ title: t`Status created`, type: 'success' }),
  })
  // Put in a variable of its own because Lingui names the placeholder in the message after a plain
  // identifier; an expression inside the template would give translators just a number.
  const categoryLabel = t(STATUS_CATEGORY_LABELS[category])
  return (
    <RequestForm
      request={request}
      title={t`Create status in ${categoryLabel}`}
      description={t`Define a status for this stage.`}
      submitLabel={t`Create status`}
      canSubmit={name.trim() !== ''}
    >
      <StatusFields
        name={name}
        onNameChange={(next) => setTexts({ name: next, description })}
        namePlaceholder={t`Status name`}
        description={description}
        onDescriptionChange={(next) => setTexts({ name, description: next })}
      />
    </RequestForm>
  )
}

export const EditStatusDialog = ({ status, ...dialog }: OpenState & { status: AnyStatus }) => (
  <RequestDialog {...dialog}>
    <EditStatusForm status={status} />
  </RequestDialog>
)

/**
 * Keyed by the status id, so each status has its own edits. Saving needs a name that is not blank
 * and at least one real change.
 */
function EditStatusForm({ status }: { status: AnyStatus }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const update = useUpdateStatus(status)
  const { values, changes, isChanged, set } = useDialogEdits(`status:${status.id}`, {
    name: status.name,
    description: status.description,
  })
  const request = useDialogRequest({
    // Sends the changed fields alone: after an edit of the description the body is { description
    // }, and the name stays out of the request.
    send: () => update(changes),
    fields: FIELDS,
    failureTitle: t`Couldn't update status`,
    onSuccess: () => toasts.add({ title: t`Status updated`, type: 'success' }),
  })
  return (
    <RequestForm
      request={request}
      title={t`Edit status`}
      description={t`Update the name or description for this status.`}
      submitLabel={t`Save changes`}
      canSubmit={values.name.trim() !== '' && isChanged}
    >
      <StatusFields
        name={values.name}
        onNameChange={(name) => set({ name })}
        description={values.description ?? ''}
        onDescriptionChange={(description) => set({ description })}
      />
    </RequestForm>
  )
}

interface DeleteStatusDialogProps {
  status: AnyStatus
  open: boolean
  onOpenChange: (open: boolean) => void
}

/**
 * The function from useDeleteStatus goes to ConfirmDialog as it is, since it takes no arguments.
 * isTaskStatus picks whether the warning speaks of tasks or of projects.
 */
export function DeleteStatusDialog({ status, ...dialog }: DeleteStatusDialogProps) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const remove = useDeleteStatus(status)
  const { name } = status
  return (
    <ConfirmDialog
      {...dialog}
      title={t`Delete ${name}?`}
      description={
        isTaskStatus(status)
          ? t`Tasks keep their history, but this status will no longer be available. This can't be undone.`
          : t`Projects keep their history, but this status will no longer be available. This can't be undone.`
      }
      confirmLabel={t`Delete status`}
      send={remove}
      failureTitle={t`Couldn't delete status`}
      onSuccess={() => toasts.add({ title: t`Status deleted`, type: 'success' })}
    />
  )
}
