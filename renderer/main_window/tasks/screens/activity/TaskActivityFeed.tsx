/*
 * Turns the activities of a task into lines of text, oldest or newest first just as the caller
 * hands them over, with a control below for loading more. TaskActivityFeed splits its props:
 * paging goes to LoadMore, and the two render functions go down to the entries. TaskActivityEntry
 * then picks a component by the activity's type, and most of these choose a sentence by which of
 * the old and new values are present. Links and comments are drawn by the caller through
 * renderLink and renderComment, so nothing here depends on how they are shown or holds state.
 */
import type { ReactNode } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import { CalendarCheckIcon } from '@phosphor-icons/react/CalendarCheck'
import { GaugeIcon } from '@phosphor-icons/react/Gauge'
import * as stylex from '@stylexjs/stylex'
import type { ActivityProject, Comment, TaskActivity } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { projectPath } from '../../../core/links.ts'
import { ActivityActorName } from '../../../entities/activity/ActivityActorName.tsx'
import { ActivityInlineLink, type RenderLink } from '../../../entities/activity/ActivityInlineLink.tsx'
import { ActivityAvatar, ActivityIcon, ActivityLine } from '../../../entities/activity/ActivityLine.tsx'
import { formatActivityDate } from '../../../entities/activity/activityValues.ts'
import type { ActivityFeedPaging } from '../../../entities/activity/EntityActivityFeed.tsx'
import { verbatim } from '../../../entities/activity/verbatim.tsx'
import { WorkItemActivityEntry } from '../../../entities/activity/WorkItemActivityEntry.tsx'

/**
 * What the caller has to supply. The functions pass unchanged from the feed to its entries, where
 * only project changes use renderLink and only added comments use renderComment.
 */
interface Renderers {
  renderLink: RenderLink
  renderComment: (comment: Comment) => ReactNode
}

export interface TaskActivityFeedProps extends ActivityFeedPaging, Renderers {
  activities: TaskActivity[]
}

/** The history of a task with its comments. */
export const TaskActivityFeed = (props: TaskActivityFeedProps) => {
  // What remains after the paging props are taken out is the two render functions, which are
  // spread onto the entries. A prop added to TaskActivityFeedProps lands there too unless it is
  // named here.
  const { activities, hasNextPage, isFetchingNextPage, onLoadMore, ...renderers } = props
  return (
    <Column gap="xs">
      {activities.map((activity) => (
        <TaskActivityEntry key={activity.id} activity={activity} {...renderers} />
      ))}
      <LoadMore hasMore={hasNextPage} loading={isFetchingNextPage} onLoadMore={onLoadMore} />
    </Column>
  )
}

/**
 * Narrows the union to the member with the given type, so that an entry such as EstimateEntry can
 * read from_estimate and to_estimate without checks of its own.
 */
type Changed<Type extends TaskActivity['type']> = Extract<TaskActivity, { type: Type }>

function TaskActivityEntry({ activity, renderLink, renderComment }: { activity: TaskActivity } & Renderers) {
  switch (activity.type) {
    case 'created': {
      const name = <ActivityActorName user={activity.user} isAi={activity.is_ai} />
      return (
        <ActivityLine indicator={<ActivityAvatar user={activity.user} />} createdAt={activity.created_at}>
          <Trans>{name} created the task</Trans>
        </ActivityLine>
      )
    }
    // These three need nothing particular to tasks, so they share the entry component from the
    // entities folder.
    case 'status_changed':
    case 'priority_changed':
    case 'start_date_changed':
      return <WorkItemActivityEntry activity={activity} />
    case 'assignee_changed':
      return <AssigneeEntry activity={activity} />
    case 'estimate_changed':
      return <EstimateEntry activity={activity} />
    case 'project_changed':
      return <ProjectEntry activity={activity} renderLink={renderLink} />
    case 'due_at_changed':
      return <DueDateEntry activity={activity} />
    // An activity whose comment is null renders nothing, without even the wrapper, so it leaves no
    // gap in the column.
    case 'comment_added':
      return activity.comment && <div {...stylex.props(styles.comment)}>{renderComment(activity.comment)}</div>
    default:
      // With each known type handled above, activity is never here, and a type newly added to the
      // API union fails to compile until it gets a case. At run time the branch can still be
      // reached by a type the union lacks.
      return <UnknownEntry activity={activity satisfies never} />
  }
}

function AssigneeEntry({ activity }: { activity: Changed<'assignee_changed'> }) {
  const { from_assignee, to_assignee, user, is_ai, created_at } = activity
  const name = <ActivityActorName user={user} isAi={is_ai} />
  // Both names stay null when there was nobody. The new assignee is tested first below: from Jo to
  // null reads as removed, from null to Jo as assigned, and only two names give the sentence with
  // from and to.
  const fromAssignee = from_assignee && verbatim(from_assignee.name)
  const toAssignee = to_assignee && verbatim(to_assignee.name)
  return (
    <ActivityLine indicator={<ActivityAvatar user={user} />} createdAt={created_at}>
      {!toAssignee ? (
        <Trans>{name} removed the assignee</Trans>
      ) : fromAssignee ? (
        <Trans>
          {name} re-assigned from {fromAssignee} to {toAssignee}
        </Trans>
      ) : (
        <Trans>
          {name} assigned to {toAssignee}
        </Trans>
      )}
    </ActivityLine>
  )
}

function EstimateEntry({ activity }: { activity: Changed<'estimate_changed'> }) {
  const { user, is_ai, created_at } = activity
  const name = <ActivityActorName user={user} isAi={is_ai} />
  // Zero is an estimate as well.
  const fromEstimate = activity.from_estimate?.toString()
  // The string makes the truth tests below work for zero. A change from null to 0 gives undefined
  // and "0", which reads as set to 0; the bare number 0 would be falsy and read as removed.
  const toEstimate = activity.to_estimate?.toString()
  return (
    <ActivityLine indicator={<ActivityIcon Icon={GaugeIcon} />} createdAt={created_at}>
      {!toEstimate ? (
        <Trans>{name} removed the estimate</Trans>
      ) : fromEstimate ? (
        <Trans>
          {name} changed estimate from {fromEstimate} to {toEstimate}
        </Trans>
      ) : (
        <Trans>
          {name} set the estimate to {toEstimate}
        </Trans>
      )}
    </ActivityLine>
  )
}

function ProjectEntry({ activity, renderLink }: { activity: Changed<'project_changed'>; renderLink: RenderLink }) {
  const { from_project, to_project, user, is_ai, created_at } = activity
  const name = <ActivityActorName user={user} isAi={is_ai} />
  // Returns null for no project, so the links can serve both as content and as the conditions that
  // choose the sentence.
  const linkTo = (project: ActivityProject | null) =>
    project && <ActivityInlineLink render={renderLink(projectPath(project))}>{project.name}</ActivityInlineLink>
  // Unlike the other entries, this one has a fourth sentence for when both sides are null: it then
  // says only that the project was updated, as there is nothing to name.
  const fromProjectLink = linkTo(from_project)
  const toProjectLink = linkTo(to_project)
  return (
    <ActivityLine indicator={null} createdAt={created_at}>
      {fromProjectLink && toProjectLink ? (
        <Trans>
          {name} moved the task from {fromProjectLink} to {toProjectLink}
        </Trans>
      ) : toProjectLink ? (
        <Trans>
          {name} added the task to {toProjectLink}
        </Trans>
      ) : fromProjectLink ? (
        <Trans>
          {name} removed the task from {fromProjectLink}
        </Trans>
      ) : (
        <Trans>{name} updated the project</Trans>
      )}
    </ActivityLine>
  )
}

function DueDateEntry({ activity }: { activity: Changed<'due_at_changed'> }) {
  const { i18n } = useLingui()
  const { from_due_at, to_due_at, user, is_ai, created_at } = activity
  const name = <ActivityActorName user={user} isAi={is_ai} />
  // An absent date stays falsy and never reaches the formatter. The i18n object comes from the
  // hook, so the dates are formatted with the same Lingui instance as the sentence around them.
  const fromDue = from_due_at && formatActivityDate(i18n, from_due_at)
  const toDue = to_due_at && formatActivityDate(i18n, to_due_at)
  return (
    <ActivityLine indicator={<ActivityIcon Icon={CalendarCheckIcon} />} createdAt={created_at}>
      {!toDue ? (
        <Trans>{name} removed the due date</Trans>
      ) : fromDue ? (
        <Trans>
          {name} changed due date from {fromDue} to {toDue}
        </Trans>
      ) : (
        <Trans>
          {name} set the due date to {toDue}
        </Trans>
      )}
    </ActivityLine>
  )
}

/** A change that a newer service tells of. */
function UnknownEntry({ activity }: { activity: Partial<TaskActivity> & Pick<TaskActivity, 'created_at'> }) {
  // Fields of an unknown change may be absent, which is why the type is Partial. Only undefined is
  // held back here; a user of null still goes to ActivityActorName, and a missing is_ai counts as
  // false. Only created_at is relied on.
  const name = activity.user !== undefined && <ActivityActorName user={activity.user} isAi={activity.is_ai ?? false} />
  return (
    <ActivityLine indicator={<ActivityAvatar user={null} />} createdAt={activity.created_at}>
      <Trans>{name} updated the task</Trans>
    </ActivityLine>
  )
}

const styles = stylex.create({ comment: { width: '100%' } })
