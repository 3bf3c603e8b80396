/*
 * Shows the overview tab for the project in the route, focusing its activity only when the search
 * string is exactly '?section=activity'.
 */
import { useLocation } from '@tanstack/react-router'
import { useRouteParam } from '../../core/navigation/routeParams.ts'
import { ProjectDetailPage } from './ProjectDetailPage.tsx'

function ProjectOverviewRoute() {
  const projectId = useRouteParam('project_id')
  const search = useLocation({ select: ({ searchStr }) => searchStr })
  return <ProjectDetailPage projectId={projectId} tab="overview" focusActivity={search === '?section=activity'} />
}

export { ProjectOverviewRoute as component }
