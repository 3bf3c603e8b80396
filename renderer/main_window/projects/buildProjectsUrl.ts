import type { Id } from '~/api/index.ts'
import type { ProjectListFilter } from './projectLabels.ts'

interface ListedProjects {
  filter?: ProjectListFilter
  memberId?: Id | null
  teamId?: Id | null
}

/** Where the projects page shows just these. `base` is the workspace's path. */
export function buildProjectsUrl(base: string, { filter = 'all', memberId, teamId }: ListedProjects = {}): string {
  const params = new URLSearchParams()
  if (filter !== 'all') params.set('status', filter)
  if (memberId) params.set('member', memberId)
  if (teamId) params.set('team', teamId)
  return params.size > 0 ? `${base}/projects?${params}` : `${base}/projects`
}
