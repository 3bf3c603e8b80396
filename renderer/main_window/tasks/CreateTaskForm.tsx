/*
 * Collects a new task in a dialog and sends it. The title and description are kept as texts that
 * are read at the moment of sending, while the other choices are one state object that the chips
 * change piece by piece. A status that nobody chose is worked out from the team's statuses, if
 * need be only while sending. Drafts are stored under a key made from where the task comes from,
 * so different origins don't mix.
 */
import type { KeyboardEvent } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id, Priority, Status, Timestamp } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { readDate } from '~/ui/format/format.ts'
import { MarkdownEditor } from '~/ui/markdown/MarkdownEditor.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useCaptureOnRender } from '../core/analytics/useAnalytics.ts'
import { FIELD_LIMITS } from '../core/limits/fieldLimits.ts'
import { useDialogState, useNewTexts } from '../core/page/dialogDraft.ts'
import { useDialogRequest } from '../core/page/requestDialog.ts'
import { RequestForm } from '../core/page/RequestDialog.tsx'
import { dataOf } from '../core/query/dataOf.ts'
import { useSession, useWorkspace } from '../core/session/session.ts'
import { toEntityReference } from '../entities/contextItems.ts'
import { TaskChips, type TaskChoices } from './fields/TaskChips.tsx'
import { useCreateTaskMutation } from './taskMutations.ts'
import { useTaskStatusesQuery } from './taskQueries.ts'

type DateValue = Timestamp | Date

export interface CreateTaskFormProps {
  /** Once the task exists and the dialog has been told to close. */
  onCreated?: () => void
  /** Makes it a subtask. */
  parentTaskId?: Id
  defaultTeamId?: Id
  defaultStatusId?: Id
  defaultPriority?: Priority
  defaultProjectId?: Id | null
  defaultAssigneeId?: Id | null
  defaultTitle?: string
  defaultDescription?: string
  defaultStartDate?: DateValue | null
  defaultDueDate?: DateValue | null
  /** The suggestion that the task comes from. */
  refSuggestionId?: Id
  /** What brought the user here, for analytics. */
  source?: string
}

/**
 * Names as the request body has them, for matching a refusal to its field. The ids of the parent
 * task and the suggestion are left out because the form has no field for them; a refusal that
 * names one is told in a toast.
 */
const FIELDS = [
  'title',
  'description',
  'team_id',
  'status_id',
  'priority',
  'assignee_id',
  'project_id',
  'context',
  'estimate',
  'start_date',
  'due_at',
]

/** The first one to work on from. */
const defaultStatusOf = (statuses: readonly Status[] = []): Id =>
  (statuses.find(({ category }) => category === 'unstarted') ?? statuses[0])?.id ?? ''

/**
 * An empty teamId means that there is no team, and it blocks both the statuses query and
 * submitting. A null statusId means that nobody chose one, so that the default can follow the
 * team.
 */
const initialChoices = (props: CreateTaskFormProps, firstTeamId: Id | undefined): TaskChoices => ({
  teamId: props.defaultTeamId ?? firstTeamId ?? '',
  statusId: props.defaultStatusId ?? null,
  priority: props.defaultPriority ?? 'none',
  projectId: props.defaultProjectId ?? null,
  assigneeId: props.defaultAssigneeId ?? null,
  estimate: null,
  startDate: readDate(props.defaultStartDate),
  dueDate: readDate(props.defaultDueDate),
  context: [],
})

/** Where the text has its own use for the keys: they leave a table or code. */
const isLeftByKey = () => Boolean(getSelection()?.focusNode?.parentElement?.closest('table, pre'))

/** Before the text hears them, which takes each Enter for itself. */
function submitByKey(event: KeyboardEvent<HTMLElement>): void {
  // Plain Enter and any other key go on to the text untouched, and so does Ctrl or Cmd with Enter
  // inside a table or code.
  if (event.key !== 'Enter' || !(event.ctrlKey || event.metaKey) || isLeftByKey()) return
  event.preventDefault()
  // The handler runs in the capture phase, so stopping here keeps the event from reaching the
  // editor, which would add a line.
  event.stopPropagation()
  // Unlike submit(), this raises the form's submit event, so the key takes the same way as the
  // button.
  event.currentTarget.closest('form')?.requestSubmit()
}

export function CreateTaskForm(props: CreateTaskFormProps) {
  const { onCreated, parentTaskId, defaultTitle = '', defaultProjectId, refSuggestionId, source } = props
  const { t } = useLingui()
  const { id: workspaceId } = useWorkspace()
  const teams = useSession().session.teams
  const toasts = useToastManager()
  // Tells whether a project was given, not which one.
  useCaptureOnRender('task:compose_open', () => ({ source, has_project: Boolean(defaultProjectId) }))

  // The parent task goes before the suggestion, and that before the workspace. A subtask of 42 is
  // kept under "task:42", apart from a plain new task in the same workspace.
  const draftKey = `task:${parentTaskId ?? refSuggestionId ?? workspaceId}`
  const texts = useNewTexts(draftKey, {
    title: defaultTitle,
    description: props.defaultDescription ?? '',
  })
  const [choices, setChoices] = useDialogState(`${draftKey}:choices`, initialChoices(props, teams[0]?.id))

  const statuses = useTaskStatusesQuery(workspaceId, { team_id: choices.teamId }, { enabled: choices.teamId !== '' })
  // Takes the first unstarted status, or else the first of all: from started, unstarted, unstarted
  // it is the second. While the statuses load it is an empty string, which is falsy, and that
  // makes the send below wait for them and choose then.
  const statusId = choices.statusId ?? defaultStatusOf(statuses.data?.items)

  const { mutateAsync } = useCreateTaskMutation()
  // The texts are read inside send and not at render, so what was typed last is included. If the
  // statuses are still on their way, send waits for them first; a failure to load them then fails
  // the request as well.
  const request = useDialogRequest({
    send: async () =>
      mutateAsync({
        path: { workspace_id: workspaceId },
        body: {
          title: texts.readTitle(),
          description: texts.readDescription(),
          team_id: choices.teamId,
          parent_task_id: parentTaskId,
          status_id: statusId || defaultStatusOf((await dataOf(statuses)).items),
          priority: choices.priority,
          project_id: choices.projectId,
          assignee_id: choices.assigneeId,
          estimate: choices.estimate,
          start_date: choices.startDate?.toISOString() ?? null,
          due_at: choices.dueDate?.toISOString() ?? null,
          ref_task_suggestion_id: refSuggestionId,
          context: choices.context.map(toEntityReference),
        },
      }),
    fields: FIELDS,
    failureTitle: t`Couldn't create task`,
    onSuccess: (task) => {
      // Shows the title from the answer, which is the task as the service has it, not the text in
      // the form.
      toasts.add({ title: t`Task created`, description: task.title, type: 'success' })
      onCreated?.()
    },
  })

  // Submitting needs a title and a team, but a missing team is only marked once there is a title.
  // The chips get the worked-out status in place of null, and their changes are merged into the
  // latest state, so two changes in a row don't undo each other.
  return (
    <RequestForm
      request={request}
      title={parentTaskId ? t`New subtask` : t`New task`}
      description={parentTaskId ? t`Create a subtask under this task.` : t`Create a task in your workspace.`}
      submitLabel={t`Create task`}
      canSubmit={texts.hasTitle && choices.teamId !== ''}
    >
      <Field name="title" onKeyDownCapture={submitByKey}>
        <FieldLabel required>{t`Title`}</FieldLabel>
        <TextInput
          {...FIELD_LIMITS.taskTitle.field}
          size="lg"
          aria-label={t`Task title`}
          // The field's label alone would be its name.
          aria-labelledby={undefined}
          placeholder={t`Task title`}
          {...texts.titleProps}
        />
        <FieldError />
      </Field>
      <Field name="description" onKeyDownCapture={submitByKey}>
        <FieldLabel>{t`Description`}</FieldLabel>
        <MarkdownEditor
          {...texts.descriptionProps}
          minHeight={96}
          imagesAsLinks={refSuggestionId !== undefined}
          placeholder={t`Add more detail…`}
          inputProps={{ 'aria-label': t`Description` }}
        />
        <FieldError />
      </Field>
      <TaskChips
        workspaceId={workspaceId}
        teams={teams}
        choices={{ ...choices, statusId }}
        onChange={(changes) => setChoices((known) => ({ ...known, ...changes }))}
        teamMissing={texts.hasTitle && choices.teamId === ''}
      />
    </RequestForm>
  )
}
