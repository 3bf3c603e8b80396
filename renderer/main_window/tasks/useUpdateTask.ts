import { useLingui } from '@lingui/react/macro'
import type { Task, TaskUpdate } from '~/api/index.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { useUpdateTaskMutation } from './taskMutations.ts'

/** Changes one task. A failure is reported here. */
export function useUpdateTask(task: Pick<Task, 'id' | 'workspace_id'>) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync, isPending } = useUpdateTaskMutation()

  /** Rejects when the change was refused, for a field that keeps its text then. */
  async function save(body: TaskUpdate): Promise<void> {
    try {
      await mutateAsync({ path: { workspace_id: task.workspace_id, task_id: task.id }, body })
    } catch (error) {
      showFailure(t`Couldn't update task`, error)
      throw error
    }
  }

  function update(body: TaskUpdate, { onSuccess }: { onSuccess?: () => void } = {}): void {
    save(body).then(onSuccess, () => undefined)
  }

  return { update, save, isPending }
}
