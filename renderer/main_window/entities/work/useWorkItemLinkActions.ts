/*
 * Links one entity to projects and tasks, or unlinks it, by updating the work item and not the
 * entity. Both actions go through one sender, which picks the project or task mutation by the
 * item's type. A failure ends in a toast, so the returned promise resolves either way and doesn't
 * tell a caller whether the update went through.
 */
import { useLingui } from '@lingui/react/macro'
import type { EntityReference, Id } from '~/api/index.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { useUpdateProjectMutation } from '../../projects/projectMutations.ts'
import { useUpdateTaskMutation } from '../../tasks/taskMutations.ts'
import type { WorkItem } from './workItems.ts'

type LinkChange = { linking_context: EntityReference[] } | { unlinking_context: EntityReference[] }

/** Adds an entity to the related items of a project or task, or takes it away. */
export function useWorkItemLinkActions(workspaceId: Id, entityId: Id) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const updateProject = useUpdateProjectMutation()
  const updateTask = useUpdateTaskMutation()
  // Both directions send this same one-element list; the key it stands under decides whether the
  // entity is added or removed.
  const references: EntityReference[] = [{ type: 'entity', entity_id: entityId }]

  async function send(item: WorkItem, body: LinkChange, failureTitle: string): Promise<void> {
    const workspace = { workspace_id: workspaceId }
    try {
      if (item.type === 'project') {
        await updateProject.mutateAsync({ path: { ...workspace, project_id: item.data.id }, body })
      } else {
        await updateTask.mutateAsync({ path: { ...workspace, task_id: item.data.id }, body })
      }
    } catch (error) {
      showFailure(failureTitle, error)
    }
  }

  return {
    link: (item: WorkItem) => send(item, { linking_context: references }, t`Couldn't link work item`),
    unlink: (item: WorkItem) => send(item, { unlinking_context: references }, t`Couldn't unlink work item`),
    isPending: updateProject.isPending || updateTask.isPending,
  }
}
