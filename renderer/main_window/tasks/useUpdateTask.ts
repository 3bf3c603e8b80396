/*
 * Gives `useRecordUpdate` what it needs for one task: how to send a change, how to read the task
 * afresh, and the title for a failure. Sending and reading share one `path`, so they can't address
 * different tasks.
 */
import { useLingui } from '@lingui/react/macro'
import type { Task, TaskUpdate } from '~/api/index.ts'
import { useReadNow } from '../core/query/useReadNow.ts'
import { useRecordUpdate } from '../core/query/useRecordUpdate.ts'
import { useUpdateTaskMutation } from './taskMutations.ts'

/** Changes one task. A failure is reported here. */
export function useUpdateTask({ workspace_id, id: task_id }: Pick<Task, 'id' | 'workspace_id'>) {
  const { t } = useLingui()
  const { mutateAsync, isPending } = useUpdateTaskMutation()
  const readNow = useReadNow()
  const path = { workspace_id, task_id }
  return useRecordUpdate({
    failureTitle: t`Couldn't update task`,
    send: (body: TaskUpdate) => mutateAsync({ path, body }),
    read: () => readNow('fetchTask', { path }),
    isPending,
  })
}
