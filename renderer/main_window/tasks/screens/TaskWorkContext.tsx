import type { Task } from '~/api/index.ts'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { useTaskAttachmentsQuery, useTaskContextQuery } from '../taskQueries.ts'
import { useUpdateTask } from '../useUpdateTask.ts'
import { WorkContextSection } from '../WorkContextSection.tsx'

export function TaskWorkContext({ task }: { task: Task }) {
  const { workspace_id, id, capabilities } = task
  return (
    <WorkContextSection
      workspaceId={workspace_id}
      parentType="task"
      context={useTaskContextQuery(workspace_id, id, FOLLOWED)}
      attachments={useTaskAttachmentsQuery(workspace_id, id, FOLLOWED)}
      canUpdate={capabilities.can_update}
      editor={useUpdateTask(task)}
    />
  )
}
