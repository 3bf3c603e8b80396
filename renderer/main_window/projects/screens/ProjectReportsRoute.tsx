/*
 * Shows the detail page of the project in the address, opened on its reports tab.
 */
import { useRouteParam } from '../../core/navigation/routeParams.ts'
import { ProjectDetailPage } from './ProjectDetailPage.tsx'

function ProjectReportsRoute() {
  const projectId = useRouteParam('project_id')
  return <ProjectDetailPage projectId={projectId} tab="reports" />
}

export { ProjectReportsRoute as component }
