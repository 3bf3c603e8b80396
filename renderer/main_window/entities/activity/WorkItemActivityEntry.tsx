/*
 * Words the changes of status, priority and start date that projects and tasks have in common. The
 * entry point switches on the type of the activity and passes it to a component for that one
 * change. Each of these turns the old and the new value into something to show, then picks its
 * sentence by whether a value is there.
 */
import { useLingui, Trans } from '@lingui/react/macro'
import { CalendarDotIcon } from '@phosphor-icons/react/CalendarDot'
import type { ProjectActivity, TaskActivity, WorkItemChange } from '~/api/index.ts'
import { PriorityIcon } from '../../tasks/fields/PriorityIcon.tsx'
import { StatusCategoryIcon } from '../../tasks/fields/StatusCategoryIcon.tsx'
import { PRIORITY_LABELS } from '../../tasks/taskLabels.ts'
import { ActivityActorName } from './ActivityActorName.tsx'
import { ActivityIcon, ActivityLine } from './ActivityLine.tsx'
import { formatActivityDate } from './activityValues.ts'
import { verbatim } from './verbatim.tsx'

/**
 * `Extract` keeps the members of both unions that have this type, so each entry below accepts the
 * project's and the task's form of the same change.
 */
type Changed<Type extends WorkItemChange['type']> = Extract<ProjectActivity | TaskActivity, { type: Type }>

/** What changes in projects and tasks alike. */
export function WorkItemActivityEntry({ activity }: { activity: Changed<WorkItemChange['type']> }) {
  switch (activity.type) {
    case 'status_changed':
      return <StatusEntry activity={activity} />
    case 'priority_changed':
      return <PriorityEntry activity={activity} />
    case 'start_date_changed':
      return <StartDateEntry activity={activity} />
    default:
      return activity satisfies never
  }
}

function StatusEntry({ activity }: { activity: Changed<'status_changed'> }) {
  const { from_status, to_status, user, is_ai, created_at } = activity
  const name = <ActivityActorName user={user} isAi={is_ai} />
  // A missing new status gives an empty name, and the sentence then ends after "to". Names go
  // through `verbatim` so that a tag in them isn't taken for one of the sentence's own.
  const toStatus = verbatim(to_status?.name ?? '')
  // Null rather than an empty element, since an element is truthy and would select the sentence
  // with "from".
  const fromStatus = from_status?.name ? verbatim(from_status.name) : null
  return (
    <ActivityLine
      indicator={<StatusCategoryIcon category={to_status?.category ?? 'unstarted'} />}
      createdAt={created_at}
    >
      {fromStatus ? (
        <Trans>
          {name} moved from {fromStatus} to {toStatus}
        </Trans>
      ) : (
        <Trans>
          {name} changed status to {toStatus}
        </Trans>
      )}
    </ActivityLine>
  )
}

function PriorityEntry({ activity }: { activity: Changed<'priority_changed'> }) {
  const { t } = useLingui()
  const { from_priority, to_priority, user, is_ai, created_at } = activity
  const name = <ActivityActorName user={user} isAi={is_ai} />
  // `none` counts as no priority, just like null: `high` to `none` reads as removed, and `none` to
  // `high` as set.
  const labelOf = (priority: typeof to_priority) =>
    priority && priority !== 'none' ? t(PRIORITY_LABELS[priority]) : null
  const fromPriority = labelOf(from_priority)
  const toPriority = labelOf(to_priority)
  return (
    <ActivityLine indicator={<PriorityIcon priority={to_priority ?? 'none'} size={14} />} createdAt={created_at}>
      {!toPriority ? (
        <Trans>{name} removed the priority</Trans>
      ) : fromPriority ? (
        <Trans>
          {name} changed priority from {fromPriority} to {toPriority}
        </Trans>
      ) : (
        <Trans>
          {name} set priority to {toPriority}
        </Trans>
      )}
    </ActivityLine>
  )
}

function StartDateEntry({ activity }: { activity: Changed<'start_date_changed'> }) {
  const { i18n } = useLingui()
  const { from_start_date, to_start_date, user, is_ai, created_at } = activity
  const name = <ActivityActorName user={user} isAi={is_ai} />
  // `&&` leaves a missing date as it is instead of formatting it, and the sentence below is chosen
  // by that.
  const fromStart = from_start_date && formatActivityDate(i18n, from_start_date)
  const toStart = to_start_date && formatActivityDate(i18n, to_start_date)
  return (
    <ActivityLine indicator={<ActivityIcon Icon={CalendarDotIcon} />} createdAt={created_at}>
      {!toStart ? (
        <Trans>{name} removed the start date</Trans>
      ) : fromStart ? (
        <Trans>
          {name} changed start date from {fromStart} to {toStart}
        </Trans>
      ) : (
        <Trans>
          {name} set the start date to {toStart}
        </Trans>
      )}
    </ActivityLine>
  )
}
