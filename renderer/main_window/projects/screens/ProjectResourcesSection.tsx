/*
 * Fits a project to the shared section for context and attachments, giving it the ids, the
 * followed queries and the project's own updater as editor.
 */
import type { Project } from '~/api/index.ts'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { useReadNow } from '../../core/query/useReadNow.ts'
import { WorkContextSection } from '../../tasks/context/WorkContextSection.tsx'
import { useProjectAttachmentsQuery, useProjectContextQuery } from '../projectQueries.ts'
import { useUpdateProject } from '../useUpdateProject.ts'

export function ProjectResourcesSection({ project }: { project: Project }) {
  const { workspace_id, id, capabilities } = project
  const readNow = useReadNow()
  // Attachments are given in two ways: as a query to display, and as a function that reads them
  // when called.
  return (
    <WorkContextSection
      workspaceId={workspace_id}
      parentType="project"
      parentId={id}
      context={useProjectContextQuery(workspace_id, id, FOLLOWED)}
      attachments={useProjectAttachmentsQuery(workspace_id, id, FOLLOWED)}
      readAttachments={() => readNow('listProjectAttachments', { path: { workspace_id, project_id: id } })}
      canUpdate={capabilities.can_update}
      editor={useUpdateProject(project)}
    />
  )
}
