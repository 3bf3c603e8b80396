/*
 * Collects a new project in a form and sends it to the service. Texts and the other choices are
 * kept apart, both under keys made from the suggestion or the workspace, and meet again in the
 * request body. Defaults from the props fill the first state, while the default status is worked
 * out during render, because the statuses load later. After success a toast is shown, the caller
 * is told, and the way leads to the project's page.
 */
import { useLingui } from '@lingui/react/macro'
import type { Id, Priority, ProjectStatus, Timestamp } from '~/api/index.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { readDate } from '~/ui/format/format.ts'
import { Separator } from '~/ui/layout/Separator.tsx'
import { MarkdownEditor } from '~/ui/markdown/MarkdownEditor.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useCaptureOnRender } from '../core/analytics/useAnalytics.ts'
import { FIELD_LIMITS } from '../core/limits/fieldLimits.ts'
import { projectPath } from '../core/links.ts'
import { useNavigateToAppPath } from '../core/navigation/appPaths.ts'
import { useDialogState, useNewTexts } from '../core/page/dialogDraft.ts'
import { useDialogRequest } from '../core/page/requestDialog.ts'
import { RequestForm } from '../core/page/RequestDialog.tsx'
import { dataOf } from '../core/query/dataOf.ts'
import { useSession, useWorkspace } from '../core/session/session.ts'
import { toEntityReference } from '../entities/contextItems.ts'
import { ProjectChips, type ProjectChoices } from './ProjectChips.tsx'
import { useCreateProjectMutation } from './projectMutations.ts'
import { useProjectStatusesQuery } from './projectQueries.ts'

/**
 * Callers may hold a timestamp from the service or a Date; `readDate` brings both into the form
 * that the choices keep.
 */
type DateValue = Timestamp | Date

export interface CreateProjectFormProps {
  /** Once the project exists and the dialog has been told to close. */
  onCreated?: () => void
  /**
   * Only a starting text: the draft takes over from there, and the project can't be submitted
   * while the title is missing.
   */
  defaultName?: string
  /** Markdown. */
  defaultDescription?: string | null
  /** The first of the user's own without it. */
  defaultTeamIds?: Id[]
  /**
   * Left out, it becomes "none".
   */
  defaultPriority?: Priority
  defaultLeadId?: Id | null
  defaultStartDate?: DateValue | null
  defaultEndDate?: DateValue | null
  /** The suggestion that the project comes from. */
  refSuggestionId?: Id
  /** What brought the user here, for analytics. */
  source?: string
}

/**
 * These are the keys of the request body and also the `name` of the fields here and in
 * ProjectChips, so a renamed one has to change in all of these places. The suggestion id is sent
 * as well but has no field, and so isn't listed.
 */
const FIELDS = [
  'name',
  'description',
  'team_ids',
  'lead_id',
  'member_user_ids',
  'status_id',
  'priority',
  'start_date',
  'end_date',
  'context',
]

/** The first one to start from. */
const defaultStatusOf = (statuses: readonly ProjectStatus[] = []): Id =>
  (statuses.find(({ category }) => category === 'unstarted') ?? statuses[0])?.id ?? ''

/**
 * The status starts as null and not as a guess, because the list of statuses may not be there yet.
 * A given empty `defaultTeamIds` is kept as it is, since `??` replaces just null and undefined;
 * the user then has to pick a team before submitting. A user without teams starts with none as
 * well.
 */
const initialChoices = (props: CreateProjectFormProps, firstTeamId: Id | undefined): ProjectChoices => ({
  teamIds: props.defaultTeamIds ?? (firstTeamId ? [firstTeamId] : []),
  statusId: null,
  priority: props.defaultPriority ?? 'none',
  leadId: props.defaultLeadId ?? null,
  memberIds: [],
  context: [],
  startDate: readDate(props.defaultStartDate),
  endDate: readDate(props.defaultEndDate),
})

export function CreateProjectForm(props: CreateProjectFormProps) {
  const { onCreated, defaultName = '', refSuggestionId, source } = props
  const { t } = useLingui()
  const { id: workspaceId } = useWorkspace()
  const { teams } = useSession().session
  const toasts = useToastManager()
  const navigate = useNavigateToAppPath()
  useCaptureOnRender('project:compose_open', () => ({ source }), [source])

  // A suggestion has a key of its own, so its texts don't mix with those of a plain new project,
  // which go by the workspace.
  const draftKey = `project:${refSuggestionId ?? workspaceId}`
  const texts = useNewTexts(draftKey, {
    title: defaultName,
    description: props.defaultDescription ?? '',
  })
  // The chips report just what changed, and the form merges it into the latest known choices. Two
  // changes before the next render therefore don't undo each other.
  const [choices, setChoices] = useDialogState(`${draftKey}:choices`, initialChoices(props, teams[0]?.id))
  const statuses = useProjectStatusesQuery(workspaceId)
  // The user's choice wins. Otherwise it is the first "unstarted" status, or the first of the list
  // if there is none: of "backlog, unstarted, started" the second is taken. While the list is
  // loading this is an empty string. The result goes to the chips but isn't stored, so a default
  // is never mistaken for a choice.
  const statusId = choices.statusId ?? defaultStatusOf(statuses.data)

  const { mutateAsync } = useCreateProjectMutation()
  // Someone quick can submit before the statuses are there. `statusId` is then empty, and `send`
  // waits for the list and works out the default again. Dates go out as ISO strings, and a date
  // that isn't set goes out as null.
  const request = useDialogRequest({
    send: async () =>
      mutateAsync({
        path: { workspace_id: workspaceId },
        body: {
          name: texts.readTitle(),
          description: texts.readDescription(),
          team_ids: choices.teamIds,
          lead_id: choices.leadId,
          member_user_ids: choices.memberIds,
          status_id: statusId || defaultStatusOf(await dataOf(statuses)),
          priority: choices.priority,
          start_date: choices.startDate?.toISOString() ?? null,
          end_date: choices.endDate?.toISOString() ?? null,
          context: choices.context.map(toEntityReference),
          ref_project_suggestion_id: refSuggestionId,
        },
      }),
    fields: FIELDS,
    failureTitle: t`Couldn't create project`,
    onSuccess: (project) => {
      toasts.add({ title: t`Project created`, description: project.name, type: 'success' })
      onCreated?.()
    },
    // The path is made from the project that the service returned, as the id doesn't exist before.
    leadOn: (project) => navigate(projectPath(project)),
  })

  return (
    <RequestForm
      request={request}
      title={t`New project`}
      description={t`Create a project in your workspace.`}
      submitLabel={t`Create project`}
      canSubmit={texts.hasTitle && choices.teamIds.length > 0}
    >
      <Field name="name">
        <FieldLabel required>{t`Name`}</FieldLabel>
        <TextInput
          {...FIELD_LIMITS.projectName.field}
          size="lg"
          // oxlint-disable-next-line jsx-a11y/no-autofocus -- a dialog begins with its first field
          autoFocus
          aria-label={t`Project name`}
          placeholder={t`Project name`}
          {...texts.titleProps}
        />
        <FieldError />
      </Field>
      <ProjectChips
        workspaceId={workspaceId}
        teams={teams}
        choices={{ ...choices, statusId }}
        onChange={(changes) => setChoices((known) => ({ ...known, ...changes }))}
        teamMissing={texts.hasTitle && choices.teamIds.length === 0}
      />
      <Separator />
      <Field name="description">
        <MarkdownEditor
          {...texts.descriptionProps}
          variant="transparent"
          minHeight={200}
          imagesAsLinks={refSuggestionId !== undefined}
          placeholder={t`Add a project description…`}
          inputProps={{ 'aria-label': t`Description` }}
        />
        <FieldError />
      </Field>
    </RequestForm>
  )
}
