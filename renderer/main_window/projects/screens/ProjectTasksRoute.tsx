/*
 * Shows the detail page of the project in the address, opened on its tasks tab.
 */
import { useRouteParam } from '../../core/navigation/routeParams.ts'
import { ProjectDetailPage } from './ProjectDetailPage.tsx'

function ProjectTasksRoute() {
  const projectId = useRouteParam('project_id')
  return <ProjectDetailPage projectId={projectId} tab="tasks" />
}

export { ProjectTasksRoute as component }
