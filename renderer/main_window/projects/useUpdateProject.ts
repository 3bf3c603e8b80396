import { useLingui } from '@lingui/react/macro'
import type { Project, ProjectUpdateBody } from '~/api/index.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { useUpdateProjectMutation } from './projectMutations.ts'

/** Changes one project. A failure is reported here. */
export function useUpdateProject(project: Pick<Project, 'id' | 'workspace_id'>) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync, isPending } = useUpdateProjectMutation()

  /** Rejects when the change was refused, for a field that keeps its text then. */
  async function save(body: ProjectUpdateBody): Promise<void> {
    try {
      await mutateAsync({ path: { workspace_id: project.workspace_id, project_id: project.id }, body })
    } catch (error) {
      showFailure(t`Couldn't update project`, error)
      throw error
    }
  }

  function update(body: ProjectUpdateBody, { onSuccess }: { onSuccess?: () => void } = {}): void {
    save(body).then(onSuccess, () => undefined)
  }

  return { update, save, isPending }
}
