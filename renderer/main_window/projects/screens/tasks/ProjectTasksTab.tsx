/*
 * Puts a toolbar above the project's tasks and switches between two kinds of content below it. The
 * timeline is specific to projects and gets its filters as a query; the other modes go to
 * TaskViewContent, which takes the whole view. Both read the same view object as the toolbar, so
 * filters and sorting carry over when the mode changes.
 */
import * as stylex from '@stylexjs/stylex'
import type { Project } from '~/api/index.ts'
import { AppLayoutContent } from '~/ui/app-layout/AppLayout.tsx'
import { ClearFiltersFooter } from '~/ui/clear-filters-footer/ClearFiltersFooter.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { CreateTaskDialog } from '../../../tasks/CreateTaskDialog.tsx'
import { buildTaskListQuery } from '../../../tasks/taskFilters.ts'
import { TaskViewContent } from '../../../tasks/view/TaskViewContent.tsx'
import { TaskViewToolbar } from '../../../tasks/view/TaskViewToolbar.tsx'
import { useTaskView } from '../../../tasks/view/useTaskView.ts'
import { ProjectTaskTimeline } from './ProjectTaskTimeline.tsx'

/** The project's tasks as a list, a board or over time. */
export function ProjectTasksTab({ project }: { project: Project }) {
  // The single source of mode, filters and sorting. The timeline needs the project id added
  // through buildTaskListQuery, and gets its own footer for clearing filters while at least one is
  // active.
  const view = useTaskView(project.workspace_id, project)
  const { viewMode, filters, sort, activeFilterCount, clearFilters } = view
  return (
    <>
      <TaskViewToolbar view={view}>
        <CreateTaskDialog defaultProjectId={project.id} defaultTeamId={project.teams[0]?.id} />
      </TaskViewToolbar>
      {viewMode === 'timeline' ? (
        <AppLayoutContent fill>
          <ProjectTaskTimeline project={project} filters={buildTaskListQuery(filters, project.id)} sort={sort} />
          {activeFilterCount > 0 && (
            <div {...stylex.props(styles.footer)}>
              <ClearFiltersFooter compact count={activeFilterCount} onClear={clearFilters} />
            </div>
          )}
        </AppLayoutContent>
      ) : (
        <AppLayoutContent>
          <TaskViewContent view={view} />
        </AppLayoutContent>
      )}
    </>
  )
}

/**
 * Keeps the footer at its full height when the timeline fills the space above it.
 */
const styles = stylex.create({ footer: { flexShrink: 0, paddingBlock: spacing.sm } })
