/*
 * Looks up the team key from the route among the session's teams, without a request of its own.
 */
import { Navigate } from '@tanstack/react-router'
import { NotFoundView } from '../../../core/navigation/NotFoundView.tsx'
import { useRouteParam } from '../../../core/navigation/routeParams.ts'
import { useSession } from '../../../core/session/session.ts'

/** A team's address leads to its tasks. */
function TeamRedirect() {
  const workspace = useRouteParam('workspace')
  const key = useRouteParam('team')
  const team = useSession().session.teams?.find((each) => each.key === key)
  if (!team) return <NotFoundView />
  // The address holds the key, the task filter the id. With replace, going back doesn't land on
  // this redirect again.
  return <Navigate to="/$workspace/tasks" params={{ workspace }} search={{ team: team.id }} replace />
}

export { TeamRedirect as component }
