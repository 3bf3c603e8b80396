/*
 * Shows a project suggestion as a live project row once accepted, and as a proposal until then.
 * The live row can be edited in place, while the proposal takes its buttons and dialog props from
 * useAcceptance. Accepting an update opens a form, and accepting a new project opens the usual
 * create dialog with the suggested values filled in; its onCreated reports back through
 * useMarkAccepted.
 */
import { useLingui } from '@lingui/react/macro'
import type { Project, ProjectSuggestion } from '~/api/index.ts'
import { projectPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { RequestDialog } from '../../core/page/RequestDialog.tsx'
import { AccessoryGlyph } from '../../entities/AccessoryGlyph.tsx'
import { EntityRowLayout } from '../../entities/EntityRowLayout.tsx'
import { CreateProjectDialog } from '../../projects/CreateProjectDialog.tsx'
import { ProjectActionsMenu } from '../../projects/ProjectActionsMenu.tsx'
import { ProjectLeadEditor, ProjectPriorityEditor, ProjectStatusEditor } from '../../projects/ProjectEditors.tsx'
import { ProjectHealthBadge } from '../../projects/ProjectHealthBadge.tsx'
import { ProjectSuggestionRow } from './ProjectSuggestionRow.tsx'
import { suggestedDate } from './suggestedDate.ts'
import { UpdateProjectForm } from './UpdateDialogs.tsx'
import { useAcceptance, useMarkAccepted } from './useAcceptance.tsx'

/** Once accepted, the project itself. */
export function ProjectSuggestionEntry({ suggestion }: { suggestion: ProjectSuggestion }) {
  // The state alone is not enough: the live row reads its name, link and editors from the project,
  // so without one the suggestion row remains.
  const { state, project } = suggestion
  return state === 'accepted' && project ? (
    <AppliedProjectRow project={project} />
  ) : (
    <ProjectSuggestionItem suggestion={suggestion} />
  )
}

function AppliedProjectRow({ project }: { project: Project }) {
  // A project may have no update yet; the badge is then given undefined for both health and date.
  const { latest_update } = project
  // Shared by the three editors so that they look alike. The const assertion keeps 'sm' and 'end'
  // as literal types, where a plain object would widen them to string.
  const editor = { project, compact: true, size: 'sm', contentAlign: 'end' } as const
  return (
    <EntityRowLayout
      compact
      media={<AccessoryGlyph accessory={project.accessory} variant="project" size="md" />}
      title={project.name}
      titleRender={<AppLink href={projectPath(project)} />}
      meta={
        <>
          <ProjectHealthBadge health={latest_update?.health} createdAt={latest_update?.created_at} />
          <ProjectPriorityEditor {...editor} />
          <ProjectStatusEditor {...editor} />
          <ProjectLeadEditor {...editor} />
        </>
      }
      actions={<ProjectActionsMenu project={project} />}
    />
  )
}

/**
 * Kept apart from the entry so that the acceptance hooks run only for suggestions still drawn as
 * such, and never behind a condition.
 */
function ProjectSuggestionItem({ suggestion }: { suggestion: ProjectSuggestion }) {
  const { t } = useLingui()
  // Any action other than 'update' is treated as a creation, for the title as well as the dialog.
  const isUpdate = suggestion.action === 'update'
  const { actions, dialog } = useAcceptance(suggestion, isUpdate ? t`Update project` : t`Create project`)
  const markAccepted = useMarkAccepted(suggestion)
  // A null name or priority becomes undefined, which leaves that default unset, and a null
  // description becomes an empty text. The lead is handed on unchanged, and both dates pass
  // through suggestedDate first.
  return (
    <>
      <ProjectSuggestionRow suggestion={suggestion} actions={actions} />
      {isUpdate ? (
        <RequestDialog {...dialog}>
          <UpdateProjectForm suggestion={suggestion} />
        </RequestDialog>
      ) : (
        <CreateProjectDialog
          {...dialog}
          source="suggestion"
          refSuggestionId={suggestion.id}
          defaultName={suggestion.name ?? undefined}
          defaultDescription={suggestion.description ?? ''}
          defaultPriority={suggestion.priority ?? undefined}
          defaultLeadId={suggestion.lead_id}
          defaultStartDate={suggestedDate(suggestion.start_date)}
          defaultEndDate={suggestedDate(suggestion.end_date)}
          onCreated={markAccepted}
        />
      )}
    </>
  )
}
