/*
 * Feeds a task's context and attachments into the section for work context, which is told the
 * parent's type and id. The two queries supply what is shown, `readAttachments` fetches the list
 * directly on demand, and changes go through the update hook.
 */
import type { Task } from '~/api/index.ts'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { useReadNow } from '../../core/query/useReadNow.ts'
import { useTaskAttachmentsQuery, useTaskContextQuery } from '../taskQueries.ts'
import { useUpdateTask } from '../useUpdateTask.ts'
import { WorkContextSection } from '../context/WorkContextSection.tsx'

export function TaskWorkContext({ task }: { task: Task }) {
  const { workspace_id, id, capabilities } = task
  const readNow = useReadNow()
  return (
    <WorkContextSection
      workspaceId={workspace_id}
      parentType="task"
      parentId={id}
      context={useTaskContextQuery(workspace_id, id, FOLLOWED)}
      attachments={useTaskAttachmentsQuery(workspace_id, id, FOLLOWED)}
      readAttachments={() => readNow('listTaskAttachments', { path: { workspace_id, task_id: id } })}
      canUpdate={capabilities.can_update}
      editor={useUpdateTask(task)}
    />
  )
}
