/*
 * Shows the status, priority or lead of a project as a button that turns into a select. Each
 * exported editor reads the current value from the project and gives ProjectField a label, an
 * icon, a text and one of the private editors. ProjectField hands the button and that editor to
 * OnDemand, and the private editor sends what is picked through useUpdateProject. Both the button
 * and the select are disabled unless the project's capabilities hold can_update.
 */
import type { ComponentType, ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Project } from '~/api/index.ts'
import { OnDemand } from '~/ui/popover/OnDemand.tsx'
import { TriggerButton } from '~/ui/select/TriggerButton.tsx'
import { useSentFields } from '../core/query/useSentFields.ts'
import { PriorityIcon } from '../tasks/fields/PriorityIcon.tsx'
import { PrioritySelect } from '../tasks/fields/PrioritySelect.tsx'
import { StatusCategoryIcon } from '../tasks/fields/StatusCategoryIcon.tsx'
import type { FieldSelectLook } from '../tasks/fields/StatusSelect.tsx'
import { PRIORITY_LABELS } from '../tasks/taskLabels.ts'
import { MemberMark, MemberSelect } from '../workspaces/MemberSelect.tsx'
import { ProjectStatusSelect } from './ProjectStatusSelect.tsx'
import { useUpdateProject } from './useUpdateProject.ts'

/** Each shows one field of a project and changes it in place, for whoever may. */
export interface ProjectEditorProps extends FieldSelectLook {
  project: Project
}

interface ProjectFieldProps extends ProjectEditorProps {
  label: string
  leading?: ReactNode
  /** What is chosen. */
  text?: string
  /**
   * A component instead of an element, so that ProjectField can give it the remaining props and
   * its hooks run only once it is rendered.
   */
  Editor: ComponentType<ProjectEditorProps>
}

/** A mere button until it is pressed, for lists show several for each project. */
export function ProjectField({ label, leading, text, Editor, ...props }: ProjectFieldProps) {
  // An omitted fullWidth follows compact: neither given means true, compact alone means false, and
  // an explicit fullWidth wins. These defaults serve the button; the editor gets the props as they
  // were passed.
  const { project, compact = false, size, appearance, fullWidth = !compact } = props
  const button = (
    <TriggerButton
      {...{ size, leading, fullWidth }}
      appearance={appearance === 'ghost' || compact ? 'ghost' : 'default'}
      icon={compact}
      placeholder={label}
      aria-label={label}
      disabled={!project.capabilities.can_update}
    >
      {text}
    </TriggerButton>
  )
  // The press on the button has already asked for the list, so the select starts open. defaultOpen
  // stands after the spread and can't be overridden by it.
  return (
    <OnDemand popup="listbox" button={button}>
      <Editor {...props} defaultOpen />
    </OnDemand>
  )
}

export function ProjectStatusEditor(props: ProjectEditorProps) {
  const { t } = useLingui()
  const { status } = props.project
  const icon = <StatusCategoryIcon category={status.category} size={16} />
  return <ProjectField {...props} label={t`Set status`} leading={icon} text={status.name} Editor={StatusEditor} />
}

function StatusEditor({ project, ...look }: ProjectEditorProps) {
  const { update } = useUpdateProject(project)
  // A status that is being sent goes before the one on the project, because
  // useUpdateProjectMutation doesn't show a new status early. With 3 on the project and 7 on its
  // way, the select gets 7.
  const sent = useSentFields('updateProject', { workspace_id: project.workspace_id, project_id: project.id })
  return (
    <ProjectStatusSelect
      {...look}
      workspaceId={project.workspace_id}
      value={sent.status_id ?? project.status_id}
      selectedStatus={project.status}
      onValueChange={(status_id) => update({ status_id })}
      disabled={!project.capabilities.can_update}
    />
  )
}

export function ProjectPriorityEditor(props: ProjectEditorProps) {
  const { t } = useLingui()
  const { priority } = props.project
  // No text for 'none', so the button is left with its placeholder, the label.
  const text = priority === 'none' ? undefined : t(PRIORITY_LABELS[priority])
  const icon = <PriorityIcon priority={priority} />
  return <ProjectField {...props} label={t`Set priority`} leading={icon} text={text} Editor={PriorityEditor} />
}

function PriorityEditor({ project, ...look }: ProjectEditorProps) {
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

export function ProjectLeadEditor(props: ProjectEditorProps) {
  const { t } = useLingui()
  const { lead } = props.project
  const mark = <MemberMark user={lead} label={t`No lead`} />
  return <ProjectField {...props} label={t`Set lead`} leading={mark} text={lead?.name} Editor={LeadEditor} />
}

/**
 * Passes the current lead along as an extra user besides its id; without a lead there is no extra
 * user.
 */
function LeadEditor({ project, ...look }: ProjectEditorProps) {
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
