/*
 * Asks before a project is deleted, and sends the request once the user confirms. The caller holds
 * the open state; ConfirmDialog is given the request, the title for a failure and what comes next.
 */
import { useLingui } from '@lingui/react/macro'
import { ConfirmDialog } from '../core/page/ConfirmDialog.tsx'
import type { ProjectKey } from './projectCaches.ts'
import { useDeleteProjectMutation } from './projectMutations.ts'

export interface DeleteProjectDialogProps {
  /**
   * A key is enough: the workspace id and the project id make up the request path.
   */
  project: ProjectKey
  open: boolean
  onOpenChange: (open: boolean) => void
  /**
   * Handed over as the step that follows the deletion, for instance to leave a page whose project
   * is gone.
   */
  onDeleted?: () => void
}

export function DeleteProjectDialog({ project, open, onOpenChange, onDeleted }: DeleteProjectDialogProps) {
  const { t } = useLingui()
  // `mutateAsync` and not `mutate`, because `send` has to return a promise that the dialog can
  // follow and that rejects on failure.
  const { mutateAsync } = useDeleteProjectMutation(project)
  return (
    <ConfirmDialog
      {...{ open, onOpenChange }}
      title={t`Delete project?`}
      description={t`Tasks and resources will be retained, but project activities and comments will be permanently deleted. This can't be undone.`}
      confirmLabel={t`Delete`}
      send={() => mutateAsync({ path: { workspace_id: project.workspace_id, project_id: project.id } })}
      failureTitle={t`Couldn't delete project`}
      leadOn={onDeleted}
    />
  )
}
