import { useParams } from '@tanstack/react-router'

/** The parameters of all app paths. */
export interface RouteParams {
  /** The workspace's `url_key`. */
  workspace: string
  /** The secret key of an invite. */
  key: string
  recording_id: string
  thread_id: string
  company_id: string
  contact_id: string
  file_id: string
  meeting_prep_id: string
  project_id: string
  task_id: string
  /** A team's `key`, not its id. */
  team: string
}

/** A parameter of the screen's own route. */
export function useRouteParam(name: keyof RouteParams): string {
  const value = useParams({ strict: false, select: (params: Partial<RouteParams>) => params[name] })
  if (value === undefined) throw new Error(`This route has no parameter "${name}"`)
  return value
}
