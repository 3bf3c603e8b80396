/*
 * Renders a project's activities grouped by month, with a control for loading more at the end. The
 * feed passes each activity to an entry component, which picks the markup by the activity's type.
 * Updates and recording links are drawn by functions from the caller, so the feed itself knows
 * neither routes nor how an update looks. It fetches nothing and shows the activities as given.
 */
import type { ReactElement, ReactNode } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import { CalendarCheckIcon } from '@phosphor-icons/react/CalendarCheck'
import { UserGearIcon } from '@phosphor-icons/react/UserGear'
import * as stylex from '@stylexjs/stylex'
import type { Id, ProjectActivity, ProjectUpdate } from '~/api/index.ts'
import { formatMonthGroupLabel, formatShortDateTime, groupItemsByMonth } from '~/ui/format/date.ts'
import { formatDuration } from '~/ui/format/format.ts'
import { Item } from '~/ui/item/Item.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { VIDEO_THUMBNAIL_FALLBACK } from '../../entities/mediaFiles.ts'
import { Thumbnail } from '../../entities/Thumbnail.tsx'
import { ActivityActorName } from '../../entities/activity/ActivityActorName.tsx'
import { ActivityAvatar, ActivityIcon, ActivityLine } from '../../entities/activity/ActivityLine.tsx'
import { formatActivityDate } from '../../entities/activity/activityValues.ts'
import type { ActivityFeedPaging } from '../../entities/activity/EntityActivityFeed.tsx'
import { verbatim } from '../../entities/activity/verbatim.tsx'
import { WorkItemActivityEntry } from '../../entities/activity/WorkItemActivityEntry.tsx'

/**
 * Both functions travel unchanged from the feed's props to the entries. renderRecordingLink has to
 * return an element, not just any node, because Item takes it as its render prop.
 */
interface Renderers {
  renderUpdate: (update: ProjectUpdate) => ReactNode
  renderRecordingLink: (recordingId: Id) => ReactElement
}

export interface ProjectActivityFeedProps extends ActivityFeedPaging, Renderers {
  activities: ProjectActivity[]
}

/** The history of a project, month by month. */
export function ProjectActivityFeed(props: ProjectActivityFeedProps) {
  // Paging props are picked out by name, so that what remains in renderers is just the two render
  // functions spread onto the entries.
  const { activities, hasNextPage, isFetchingNextPage, onLoadMore, ...renderers } = props
  const { i18n } = useLingui()
  // The React key joins year and month, so the same month of two different years gets two separate
  // groups.
  return (
    <Column gap="xl">
      {groupItemsByMonth(activities, ({ created_at }) => new Date(created_at)).map((month) => (
        <Column key={`${month.year}-${month.month}`} gap="xs">
          <Text as="h3" variant="label3" color="textTertiary">
            {formatMonthGroupLabel(month, i18n)}
          </Text>
          {month.items.map((activity) => (
            <ProjectActivityEntry key={activity.id} activity={activity} {...renderers} />
          ))}
        </Column>
      ))}
      <LoadMore hasMore={hasNextPage} loading={isFetchingNextPage} onLoadMore={onLoadMore} />
    </Column>
  )
}

/**
 * Picks the member of the ProjectActivity union with the given type, so an entry component can
 * read the fields of its own kind without checks.
 */
type Changed<Type extends ProjectActivity['type']> = Extract<ProjectActivity, { type: Type }>

/**
 * Chooses the markup for one activity. Narrowing by type gives each branch its typed fields, and
 * the entry components for lead, end date and recording rely on being called from the matching
 * case.
 */
function ProjectActivityEntry({
  activity,
  renderUpdate,
  renderRecordingLink,
}: { activity: ProjectActivity } & Renderers) {
  switch (activity.type) {
    case 'recording':
      // The link is made here from recording_id, so the recording entry gets a finished element
      // and needs no render function.
      return <ProjectRecordingEntry activity={activity} link={renderRecordingLink(activity.recording_id)} />
    case 'created': {
      // The name is an element held in a variable so that the translated sentence has one
      // placeholder, which a translation can move.
      const name = <ActivityActorName user={activity.user} isAi={activity.is_ai} />
      return (
        <ActivityLine indicator={<ActivityAvatar user={activity.user} />} createdAt={activity.created_at}>
          <Trans>{name} created the project</Trans>
        </ActivityLine>
      )
    }
    // These three share one component, which takes the whole activity and does its own telling
    // apart.
    case 'status_changed':
    case 'priority_changed':
    case 'start_date_changed':
      return <WorkItemActivityEntry activity={activity} />
    case 'lead_changed':
      return <LeadEntry activity={activity} />
    case 'end_date_changed':
      return <EndDateEntry activity={activity} />
    case 'update_added':
      // With a null update the expression itself is null, and nothing is drawn, not even the
      // frame.
      return activity.update && <div {...stylex.props(styles.update)}>{renderUpdate(activity.update)}</div>
    default:
      // A check for the compiler only: a type added to the union without a case above makes this
      // line fail to compile. At run time it does nothing.
      activity satisfies never
      // A newer service may tell of more.
      return null
  }
}

/**
 * Chooses one of three sentences from the old and new lead. The new one is tested first: from A to
 * nobody reads as removed, from A to B as changed, from nobody to B as set. Whole sentences are
 * kept apart so that each can be translated by itself.
 */
function LeadEntry({ activity }: { activity: Changed<'lead_changed'> }) {
  const { from_lead, to_lead, user, is_ai, created_at } = activity
  const name = <ActivityActorName user={user} isAi={is_ai} />
  // A null lead passes through as null, which the conditions below test.
  const fromLead = from_lead && verbatim(from_lead.name)
  const toLead = to_lead && verbatim(to_lead.name)
  return (
    <ActivityLine indicator={<ActivityIcon Icon={UserGearIcon} />} createdAt={created_at}>
      {!toLead ? (
        <Trans>{name} removed the lead</Trans>
      ) : fromLead ? (
        <Trans>
          {name} changed the lead from {fromLead} to {toLead}
        </Trans>
      ) : (
        <Trans>
          {name} set the lead to {toLead}
        </Trans>
      )}
    </ActivityLine>
  )
}

/**
 * Works like LeadEntry, for dates: no new date means removed, both dates mean changed, and a new
 * date alone means set.
 */
function EndDateEntry({ activity }: { activity: Changed<'end_date_changed'> }) {
  const { i18n } = useLingui()
  const { from_end_date, to_end_date, user, is_ai, created_at } = activity
  const name = <ActivityActorName user={user} isAi={is_ai} />
  // Formatted only when present, so a missing date stays falsy and never reaches the formatter.
  const fromEnd = from_end_date && formatActivityDate(i18n, from_end_date)
  const toEnd = to_end_date && formatActivityDate(i18n, to_end_date)
  return (
    <ActivityLine indicator={<ActivityIcon Icon={CalendarCheckIcon} />} createdAt={created_at}>
      {!toEnd ? (
        <Trans>{name} removed the end date</Trans>
      ) : fromEnd ? (
        <Trans>
          {name} changed end date from {fromEnd} to {toEnd}
        </Trans>
      ) : (
        <Trans>
          {name} set the end date to {toEnd}
        </Trans>
      )}
    </ActivityLine>
  )
}

/**
 * A recording as a linked item with its thumbnail, title and a line of details. That line starts
 * with the time, and the duration and the name bring their own separators, so leaving one out
 * leaves no stray dot.
 */
function ProjectRecordingEntry({ activity, link }: { activity: Changed<'recording'>; link: ReactElement }) {
  const { t, i18n } = useLingui()
  // A duration of 0 is left out. The comparison with 0 yields false, which React doesn't draw,
  // where the bare number would appear as a 0. The name is shown when there is a user or the
  // activity is by AI.
  const { title, thumbnail_url, duration, created_at, user, is_ai } = activity
  return (
    <Item role="link" render={link}>
      <Thumbnail size="sm" src={thumbnail_url} fallback={VIDEO_THUMBNAIL_FALLBACK} />
      <ItemContent>
        <ItemTitle>{title}</ItemTitle>
        <ItemDescription numberOfLines={2}>
          <time dateTime={created_at}>{formatShortDateTime(created_at, i18n)}</time>
          {duration > 0 && ` · ${formatDuration(duration, t, true)}`}
          {(user || is_ai) && (
            <>
              {' · '}
              <ActivityActorName user={user} isAi={is_ai} />
            </>
          )}
        </ItemDescription>
      </ItemContent>
    </Item>
  )
}

const styles = stylex.create({
  update: {
    width: '100%',
    padding: spacing.lg,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.lg,
    backgroundColor: colors.bgSubtle,
  },
})
