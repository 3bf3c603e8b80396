/*
 * Fills two sections of the home page, the user's open projects and open tasks, from paged queries
 * narrowed to the current workspace and user. Both go through the same states: a failure,
 * placeholders while there is no data, a message for an empty list, then the rows. Only the first
 * page is read, so the page size is also the most that is shown.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { RowBoundary } from '~/ui/long-list/RowBoundary.tsx'
import { SkeletonList } from '~/ui/skeleton/Skeleton.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { useSession, useWorkspace } from '../../core/session/session.ts'
import { ProjectCard, ProjectCardSkeleton } from '../../projects/ProjectCard.tsx'
import { useProjectsQuery } from '../../projects/projectQueries.ts'
import { useTasksQuery } from '../../tasks/taskQueries.ts'
import { TaskRowList } from '../../tasks/TaskRowList.tsx'
import { HomeSectionFailure, HomeSectionMessage, PlaceholderRows } from './HomeSection.tsx'

const HOME_PROJECTS_PAGE_SIZE = 6
const HOME_TASKS_PAGE_SIZE = 8

export function RecentProjectsSection() {
  const { t } = useLingui()
  const { user } = useSession().session
  // Sorted by latest change first, so the six projects kept are the ones most recently updated.
  const { data, error } = useProjectsQuery(useWorkspace().id, {
    user_id: user.id,
    is_completed: false,
    sort_by: 'updated_at',
    sort_direction: 'desc',
    page_size: HOME_PROJECTS_PAGE_SIZE,
  })
  const projects = data?.pages[0]?.items
  // An error counts only while there is nothing to show: projects already loaded stay in view if a
  // later fetch fails.
  if (!projects && error) return <HomeSectionFailure error={error} />
  if (!projects) {
    return (
      <SkeletonList style={styles.cards}>
        {[0, 1, 2].map((place) => (
          <ProjectCardSkeleton key={place} style={styles.card} />
        ))}
      </SkeletonList>
    )
  }
  if (projects.length === 0) return <HomeSectionMessage>{t`No projects`}</HomeSectionMessage>
  return (
    <div {...stylex.props(styles.cards)}>
      {projects.map((project) => (
        <RowBoundary key={project.id}>
          <ProjectCard project={project} style={styles.card} />
        </RowBoundary>
      ))}
    </div>
  )
}

/**
 * The query asks for the user's own tasks only, so the assignee is marked as implied. Being a
 * constant, it gives each row the same object on every render.
 */
const ROW = { flush: true, implied: ['assignee'] as const }

export function MyWorkSection() {
  const { t } = useLingui()
  const { user } = useSession().session
  // Ascending by due date, so the eight tasks kept are those at the due-first end of the list.
  const { data, error } = useTasksQuery(useWorkspace().id, {
    assignee_id: user.id,
    is_completed: false,
    sort_by: 'due_at',
    sort_direction: 'asc',
    page_size: HOME_TASKS_PAGE_SIZE,
  })
  const tasks = data?.pages[0]?.items
  if (!tasks) return error ? <HomeSectionFailure error={error} /> : <PlaceholderRows width={40} />
  if (tasks.length === 0) return <HomeSectionMessage>{t`Nothing assigned to you`}</HomeSectionMessage>
  return <TaskRowList tasks={tasks} row={() => ROW} />
}

const styles = stylex.create({
  // The focus ring of a card must not be cut off.
  cards: {
    display: 'flex',
    gap: spacing.md,
    margin: -2,
    padding: 2,
    overflowX: 'auto',
    scrollbarWidth: 'none',
  },
  card: { flexShrink: 0, boxSizing: 'border-box', width: 264 },
})
