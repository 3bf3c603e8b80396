/*
 * Lets the settings screens treat project statuses and task statuses alike. Each hook sets up the
 * mutations of both kinds and returns one function that picks between them when it is called.
 * Creating decides by whether the place has a team; updating and deleting look at the status
 * itself through isTaskStatus.
 */
import type { Id, ProjectStatus, StatusCategory, TaskStatus } from '~/api/index.ts'
import {
  useCreateTaskStatusMutation,
  useDeleteTaskStatusMutation,
  useUpdateTaskStatusMutation,
} from '../../../tasks/taskStatusMutations.ts'
import {
  useCreateProjectStatusMutation,
  useDeleteProjectStatusMutation,
  useUpdateProjectStatusMutation,
} from '../../projectStatusMutations.ts'

/** A stage of the workspace's projects, or of one team's tasks. Both are edited in the same way. */
export type AnyStatus = ProjectStatus | TaskStatus

/**
 * Tests for the key and not for its value, so a project status must not carry team_id at all, not
 * even as undefined.
 */
export const isTaskStatus = (status: AnyStatus): status is TaskStatus => 'team_id' in status

/** Where a new status belongs; without a team it is one of projects. */
export interface StatusPlace {
  workspaceId: Id
  teamId?: Id
}

/**
 * A category has to be listed here to get a group. The cast in groupStatusesByCategory would hide
 * a missing one from the type checker.
 */
export const STATUS_CATEGORIES: readonly StatusCategory[] = ['backlog', 'unstarted', 'started', 'completed', 'canceled']

/** By category, each in its own order. */
export function groupStatusesByCategory<Status extends AnyStatus>(
  statuses: readonly Status[],
): Record<StatusCategory, Status[]> {
  // toSorted copies, so the caller's array keeps its order. Filtering preserves this order within
  // each group, and a category without statuses still gets an empty array.
  const inOrder = statuses.toSorted((a, b) => a.position - b.position)
  const groups = STATUS_CATEGORIES.map((category) => [category, inOrder.filter((each) => each.category === category)])
  return Object.fromEntries(groups) as Record<StatusCategory, Status[]>
}

type StatusBody = Pick<ProjectStatus, 'name' | 'category' | 'description'>

export function useCreateStatus({ workspaceId, teamId }: StatusPlace) {
  // Both hooks run on each render, as React needs the same hooks in the same order; the choice is
  // left to the returned function.
  const ofProjects = useCreateProjectStatusMutation()
  const ofTasks = useCreateTaskStatusMutation()
  const path = { workspace_id: workspaceId }
  return (body: StatusBody): Promise<AnyStatus> =>
    teamId === undefined
      ? ofProjects.mutateAsync({ path, body })
      : ofTasks.mutateAsync({ path: { ...path, team_id: teamId }, body })
}

export function useUpdateStatus(status: AnyStatus) {
  const ofProjects = useUpdateProjectStatusMutation()
  const ofTasks = useUpdateTaskStatusMutation()
  const path = { workspace_id: status.workspace_id }
  return (body: Partial<Pick<ProjectStatus, 'name' | 'description'>>): Promise<AnyStatus> =>
    isTaskStatus(status)
      ? ofTasks.mutateAsync({ path: { ...path, task_status_id: status.id }, body })
      : ofProjects.mutateAsync({ path: { ...path, project_status_id: status.id }, body })
}

export function useDeleteStatus(status: AnyStatus) {
  // Unlike the other mutations, these take the status when the hook is called, and both get it
  // although one of them is used.
  const ofProjects = useDeleteProjectStatusMutation(status)
  const ofTasks = useDeleteTaskStatusMutation(status)
  const path = { workspace_id: status.workspace_id }
  return (): Promise<void> =>
    isTaskStatus(status)
      ? ofTasks.mutateAsync({ path: { ...path, task_status_id: status.id } })
      : ofProjects.mutateAsync({ path: { ...path, project_status_id: status.id } })
}
