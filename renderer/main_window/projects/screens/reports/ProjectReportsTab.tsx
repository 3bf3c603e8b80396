import type { Project } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { useWorkspace } from '../../../core/session/session.ts'
import { ProjectBurndownCard } from './ProjectBurndownCard.tsx'

/** Monday to Friday. */
const DEFAULT_WORKING_DAYS = [1, 2, 3, 4, 5]

export function ProjectReportsTab({ project }: { project: Project }) {
  const { workday_schedule } = useWorkspace()
  const workingDays =
    workday_schedule.length > 0 ? workday_schedule.map(({ day }) => day) : DEFAULT_WORKING_DAYS
  const { start_date, end_date } = project
  return (
    <Column gap="xl" paddingInline="xl" paddingBlock="xl">
      {start_date && end_date && (
        <ProjectBurndownCard
          workspaceId={project.workspace_id}
          projectId={project.id}
          startDate={start_date}
          endDate={end_date}
          workingDays={workingDays}
        />
      )}
    </Column>
  )
}
