/*
 * Shows a project's activity section: its heading, a button for linking recordings, and the
 * history with its loading, empty and error states. The section component owns the paged query and
 * passes it to the list, because it also needs the query's status to know when to scroll. The list
 * filters the entries and supplies the feed with ways to draw updates and recording links.
 */
import { useEffect, useRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ClockCounterClockwiseIcon } from '@phosphor-icons/react/ClockCounterClockwise'
import * as stylex from '@stylexjs/stylex'
import type { Project, ProjectActivity } from '~/api/index.ts'
import { readPagedList } from '~/api/pagedList.ts'
import { Row } from '~/ui/layout/Row.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sizes, spacing } from '~/ui/tokens.stylex'
import { recordingPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { ProjectActivityFeed } from './ProjectActivityFeed.tsx'
import { contextEntryToItem, toEntityReference } from '../../entities/contextItems.ts'
import { LinkItemPicker } from '../../tasks/context/LinkItemPicker.tsx'
import { useProjectActivitiesQuery, useProjectContextQuery } from '../projectQueries.ts'
import { useUpdateProject } from '../useUpdateProject.ts'
import { ProjectUpdateEntry } from './updates/ProjectUpdateThread.tsx'

export interface ProjectActivitySectionProps {
  project: Project
  /** Scrolls here once there is something to see. */
  focused: boolean
}

/** What has happened in the project, its meetings and earlier updates among it. */
export function ProjectActivitySection({ project, focused }: ProjectActivitySectionProps) {
  const { t } = useLingui()
  const section = useRef<HTMLElement>(null)
  const query = useProjectActivitiesQuery(project.workspace_id, project.id, undefined, FOLLOWED)
  const { status } = query
  useEffect(() => {
    // Before the first answer there is only the loading state to scroll to. A failed read leaves
    // 'pending' as well, so the error is scrolled to in the same way.
    if (!focused || status === 'pending') return
    // Waiting a frame lets the newly rendered content be laid out before the position is worked
    // out.
    const frame = requestAnimationFrame(() => section.current?.scrollIntoView())
    // Drops a scroll still waiting when the section unmounts or the effect runs again.
    return () => cancelAnimationFrame(frame)
  }, [focused, status])
  return (
    <section ref={section} id="activity" {...stylex.props(styles.section)}>
      <Row align="center" justify="between" gap="md" style={styles.header}>
        <Text as="h2" variant="label1">{t`Activity`}</Text>
        {project.capabilities.can_update && <LinkRecordingButton project={project} />}
      </Row>
      <ActivityList project={project} query={query} />
    </section>
  )
}

/**
 * Rendered only for those who can update the project, so the context is not read here for others.
 */
function LinkRecordingButton({ project }: { project: Project }) {
  const { t } = useLingui()
  const { workspace_id, id } = project
  const { data: context } = useProjectContextQuery(workspace_id, id)
  const { save } = useUpdateProject(project)
  // The picker is given the items already linked, so it waits until they are known.
  if (!context) return null
  // Adding sends just the picked item as linking_context, not the whole list of what is linked.
  return (
    <LinkItemPicker
      workspaceId={workspace_id}
      parentType="project"
      items={context.map(contextEntryToItem)}
      kinds={['recording']}
      label={t`Link recording`}
      onAdd={(item) => save({ linking_context: [toEntityReference(item)] })}
    />
  )
}

/** The latest update has a section of its own. */
const isShown = (activity: ProjectActivity, { latest_update }: Project): boolean =>
  activity.type !== 'update_added' || (activity.update !== null && activity.update?.id !== latest_update?.id)

interface ActivityListProps {
  project: Project
  /**
   * Taken from the hook's return type, so the two can't drift apart.
   */
  query: ReturnType<typeof useProjectActivitiesQuery>
}

function ActivityList({ project, query }: ActivityListProps) {
  const { t } = useLingui()
  const { items, error, nextPageError, hasMore, loadingMore, loadMore } = readPagedList(query)
  const errorTitle = t`Couldn't load activity`
  // An error takes the place of the list only while there are no items. Once some are loaded they
  // stay, and a failed next page is reported below them with a retry.
  if (!items && error) return <LoadErrorState title={errorTitle} error={error} />
  if (!items) return <LoadingState label={t`Loading activity`} />

  // Filtering happens after paging, so a page can show fewer entries than it holds, or none.
  const activities = items.filter((activity) => isShown(activity, project))
  // Nothing to show doesn't mean nothing is left. If the first page holds only the latest update,
  // 0 activities remain: with more pages the feed still renders and offers the next one, without
  // them the empty state appears.
  if (activities.length === 0 && !hasMore) {
    return <EmptyState fill media={{ Icon: ClockCounterClockwiseIcon }} title={t`No activity`} />
  }
  return (
    <>
      <ProjectActivityFeed
        activities={activities}
        hasNextPage={hasMore}
        isFetchingNextPage={loadingMore}
        onLoadMore={() => void loadMore()}
        renderUpdate={(update) => <ProjectUpdateEntry project={project} update={update} />}
        renderRecordingLink={(id) => <AppLink href={recordingPath(project.workspace.url_key, id)} />}
      />
      {nextPageError !== null && (
        <LoadErrorState title={errorTitle} error={nextPageError} onRetry={() => void loadMore()} />
      )}
    </>
  )
}

const styles = stylex.create({
  section: { display: 'flex', flexDirection: 'column', gap: spacing.lg, minWidth: 0, scrollMarginTop: spacing.lg },
  header: { minHeight: sizes.controlSm },
})
