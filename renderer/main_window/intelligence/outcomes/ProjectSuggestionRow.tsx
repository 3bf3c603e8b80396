/*
 * Draws a project suggestion as a compact row whose footer lists the proposed changes to status,
 * lead and priority. When the suggestion is linked to a project, that project gives the icon, the
 * link and the old values; otherwise only the proposed values appear.
 */
import type { ProjectSuggestion } from '~/api/index.ts'
import { projectPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { AccessoryGlyph } from '../../entities/AccessoryGlyph.tsx'
import { EntityRowLayout } from '../../entities/EntityRowLayout.tsx'
import { PriorityLabel } from '../../tasks/fields/ValueLabels.tsx'
import { buildPersonPart } from './ProposedPerson.tsx'
import { rowStateStyles } from './rowState.ts'
import { buildFieldChangePart, FieldChange, SuggestionMetaParts } from './SuggestionMeta.tsx'
import type { SuggestionRowProps } from './TaskSuggestionRow.tsx'

export function ProjectSuggestionRow({ suggestion, actions }: SuggestionRowProps<ProjectSuggestion>) {
  // The suggested name wins, so a renaming shows the new name as the title, linked to the existing
  // project.
  const { project, name, state } = suggestion
  return (
    <EntityRowLayout
      compact
      style={rowStateStyles[state]}
      media={<AccessoryGlyph accessory={project?.accessory ?? null} variant="project" size="md" />}
      title={name || (project?.name ?? '')}
      titleRender={project ? <AppLink href={projectPath(project)} /> : undefined}
      footer={<ProjectSuggestionMeta suggestion={suggestion} />}
      actions={actions}
    />
  )
}

function ProjectSuggestionMeta({ suggestion }: { suggestion: ProjectSuggestion }) {
  const { project, status, priority, lead_id: id, lead: member, lead_name: name } = suggestion
  // A proposed 'none' is not shown, nor is a priority that the project already has. Without a
  // project the comparison is with undefined, so any priority but 'none' counts as new.
  const hasNewPriority = priority && priority !== 'none' && priority !== project?.priority
  // Parts without a change are null. A project whose priority is 'none' passes false as the old
  // value, so no label is drawn for it.
  return (
    <SuggestionMetaParts
      below="icon"
      parts={[
        buildFieldChangePart('status', project?.status.name, status?.name),
        buildPersonPart('lead', project ? { id: project.lead_id, member: project.lead } : null, { id, member, name }),
        hasNewPriority
          ? {
              key: 'priority',
              value: (
                <FieldChange
                  from={
                    project && project.priority !== 'none' && <PriorityLabel priority={project.priority} size={12} />
                  }
                  to={<PriorityLabel priority={priority} size={12} />}
                />
              ),
            }
          : null,
      ]}
    />
  )
}
