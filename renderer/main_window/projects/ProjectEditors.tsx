import { useLingui } from '@lingui/react/macro'
import type { Project } from '~/api/index.ts'
import { PrioritySelect } from '../tasks/PrioritySelect.tsx'
import { MemberSelect } from '../workspaces/MemberSelect.tsx'
import { ProjectStatusSelect, type ProjectSelectLook } from './ProjectStatusSelect.tsx'
import { useUpdateProject } from './useUpdateProject.ts'

/** Each shows one field of a project and changes it in place, for whoever may. */
export interface ProjectEditorProps extends ProjectSelectLook {
  project: Project
}

export function ProjectStatusEditor({ project, ...look }: ProjectEditorProps) {
  const { update } = useUpdateProject(project)
  return (
    <ProjectStatusSelect
      {...look}
      workspaceId={project.workspace_id}
      value={project.status_id}
      selectedStatus={project.status}
      onValueChange={(status_id) => update({ status_id })}
      disabled={!project.capabilities.can_update}
    />
  )
}

export function ProjectPriorityEditor({ project, ...look }: ProjectEditorProps) {
  const { update } = useUpdateProject(project)
  return (
    <PrioritySelect
      {...look}
      value={project.priority}
      onValueChange={(priority) => update({ priority })}
      disabled={!project.capabilities.can_update}
    />
  )
}

export function ProjectLeadEditor({ project, ...look }: ProjectEditorProps) {
  const { t } = useLingui()
  const { update } = useUpdateProject(project)
  return (
    <MemberSelect
      {...look}
      workspaceId={project.workspace_id}
      value={project.lead_id}
      extraUsers={project.lead ? [project.lead] : undefined}
      onValueChange={(lead_id) => update({ lead_id })}
      placeholder={t`Set lead`}
      unselectedLabel={t`No lead`}
      disabled={!project.capabilities.can_update}
    />
  )
}
