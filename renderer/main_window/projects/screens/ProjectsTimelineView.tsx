/*
 * Lays projects out over time, with a card and a bar for each. Loaded projects are turned into
 * timeline items, from which the range to show is derived, and `TimelineView` draws them with the
 * render functions given here. A dragged bar comes back as a change, is reduced to the dates that
 * moved and saved through `useUpdateProject`. The team, member and sorting come from the parent.
 */
import { memo, useMemo } from 'react'
import { useLingui } from '@lingui/react/macro'
import { max, min } from 'date-fns'
import type { Id, Project } from '~/api/index.ts'
import { readDate } from '~/ui/format/format.ts'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { projectPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { useNow } from '../../core/useNow.ts'
import { CreateProjectDialog } from '../CreateProjectDialog.tsx'
import { ProjectLeadEditor, ProjectStatusEditor } from '../ProjectEditors.tsx'
import { useProjectsQuery } from '../projectQueries.ts'
import { useUpdateProject } from '../useUpdateProject.ts'
import { NoProjects } from './ProjectsListView.tsx'
import { TimelineBar } from './timeline/TimelineBar.tsx'
import { changedDates } from './timeline/timelineDrag.ts'
import { TimelineFooterButton, TimelineItemCard } from './timeline/TimelineItemCard.tsx'
import { itemPerRecord, resolveItemRange, type TimelineItem } from './timeline/timelineScale.ts'
import { TimelineView } from './timeline/TimelineView.tsx'
import type { ProjectSort } from './useProjectFilterState.ts'

/**
 * Carries the whole project along, because the card, the link and the updater need more than an
 * item's title and dates.
 */
interface ProjectTimelineItem extends TimelineItem {
  project: Project
}

/**
 * A missing date becomes null, which is how an item says that it has no start or no end.
 */
const toTimelineItem = itemPerRecord((project: Project): ProjectTimelineItem => ({
  id: project.id,
  title: project.name,
  startDate: readDate(project.start_date) ?? null,
  endDate: readDate(project.end_date) ?? null,
  project,
}))

export interface ProjectsTimelineViewProps {
  workspaceId: Id
  teamId: Id | null
  /** A member's projects. */
  userId: Id | null
  sort: ProjectSort
}

export function ProjectsTimelineView({ workspaceId, teamId, userId, sort }: ProjectsTimelineViewProps) {
  const { t } = useLingui()
  // No preset and no date range are sent, so projects of any status and end date may come.
  const query = useProjectsQuery(
    workspaceId,
    {
      team_id: teamId ?? undefined,
      user_id: userId ?? undefined,
      sort_by: sort.sort_by ?? undefined,
      sort_direction: sort.sort_direction ?? undefined,
    },
    FOLLOWED,
  )
  const { items: projects, hasMore, loadingMore, loadMore } = usePagedList(t`Couldn't load projects`, query)
  // Stays undefined until the first projects are there, so that "not loaded" can be told from
  // "none". The memo keeps the array the same between renders with the same projects.
  const items = useMemo(() => projects?.map(toTimelineItem), [projects])
  // The range covers only the projects loaded so far and may widen when more arrive. A project
  // created from the footer starts with the filtered team, if one is chosen.
  return (
    <TimelineView
      status={query.status}
      error={query.error}
      errorTitle={t`Couldn't load projects`}
      items={items}
      {...useWholeRange(items)}
      hasMore={hasMore}
      isLoadingMore={loadingMore}
      onLoadMore={loadMore}
      empty={<NoProjects />}
      renderItemCard={({ project }) => <ProjectTimelineCard project={project} />}
      renderItemBar={(item) => <ProjectTimelineBar item={item} />}
      renderFooter={() => (
        <CreateProjectDialog
          source="empty_state"
          defaultTeamIds={teamId ? [teamId] : undefined}
          trigger={<TimelineFooterButton>{t`New project…`}</TimelineFooterButton>}
        />
      )}
    />
  )
}

/** From the first project's start to the end of the last. */
function useWholeRange(items: readonly ProjectTimelineItem[] = []) {
  // Called before the early return, since hooks have to run in the same order at each render.
  const now = useNow()
  // date-fns gives an invalid date as the minimum or maximum of an empty list, so an empty
  // timeline has no range instead.
  if (items.length === 0) return { startDate: null, endDate: null }
  // The list may be sorted by anything, so its first and last items don't give the range: 5 March
  // to 2 April and 3 to 10 March together make 3 March to 2 April.
  const ranges = items.map(({ startDate, endDate }) => resolveItemRange(startDate, endDate, now))
  return {
    startDate: min(ranges.map(({ startDate }) => startDate)),
    endDate: max(ranges.map(({ endDate }) => endDate)),
  }
}

/**
 * Takes the project rather than the item, so it isn't drawn again for a new item around the same
 * project.
 */
const ProjectTimelineCard = memo(({ project }: { project: Project }) => (
  <TimelineItemCard
    render={<AppLink href={projectPath(project)} />}
    title={project.name}
    controls={[
      <ProjectStatusEditor key="status" project={project} compact size="sm" />,
      <ProjectLeadEditor key="lead" project={project} compact size="sm" />,
    ]}
  />
))

/**
 * A component of its own because the updater is a hook, and hooks can't be called from a render
 * function once per item.
 */
const ProjectTimelineBar = memo(function ProjectTimelineBar({ item }: { item: ProjectTimelineItem }) {
  const { update } = useUpdateProject(item.project)
  return (
    <TimelineBar
      item={item}
      canUpdate={item.project.capabilities.can_update}
      onChange={(change) => {
        // The change is compared with the item as it was drawn, which leaves a date empty if it
        // didn't move.
        const { start, end } = changedDates(change, item)
        // Spreading an empty value adds no key, so a bar whose end alone was dragged sends just
        // `end_date` and leaves the start untouched. A drag that moved neither date sends nothing.
        if (start || end) update({ ...(start && { start_date: start }), ...(end && { end_date: end }) })
      }}
    />
  )
})
