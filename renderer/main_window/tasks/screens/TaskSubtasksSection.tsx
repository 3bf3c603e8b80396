/*
 * Joins the list of subtasks to the dialog that creates one: the list only asks for it, and the
 * open state is held here. The dialog starts from the parent's team, project and priority.
 */
import { useState } from 'react'
import type { Task } from '~/api/index.ts'
import { CreateTaskDialog } from '../CreateTaskDialog.tsx'
import { SubtasksSection } from './SubtasksSection.tsx'

export function TaskSubtasksSection({ task }: { task: Task }) {
  const [creating, setCreating] = useState(false)
  return (
    <>
      <SubtasksSection task={task} onCreate={() => setCreating(true)} />
      {task.capabilities.can_update && (
        <CreateTaskDialog
          open={creating}
          onOpenChange={setCreating}
          parentTaskId={task.id}
          defaultTeamId={task.team.id}
          defaultProjectId={task.project_id}
          defaultPriority={task.priority}
        />
      )}
    </>
  )
}
