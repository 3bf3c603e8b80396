/*
 * Joins the project mutation to useRecordUpdate, which gets a way to send a change, a way to read
 * the project again and the title for a failure.
 */
import { useLingui } from '@lingui/react/macro'
import type { Project, ProjectUpdateBody } from '~/api/index.ts'
import { useReadNow } from '../core/query/useReadNow.ts'
import { useRecordUpdate } from '../core/query/useRecordUpdate.ts'
import { useUpdateProjectMutation } from './projectMutations.ts'

/** Changes one project. A failure is reported here. */
export function useUpdateProject({ workspace_id, id: project_id }: Pick<Project, 'id' | 'workspace_id'>) {
  const { t } = useLingui()
  const { mutateAsync, isPending } = useUpdateProjectMutation()
  const readNow = useReadNow()
  const path = { workspace_id, project_id }
  return useRecordUpdate({
    failureTitle: t`Couldn't update project`,
    // The path is fixed by the ids given to the hook, so callers pass just the body.
    send: (body: ProjectUpdateBody) => mutateAsync({ path, body }),
    read: () => readNow('fetchProject', { path }),
    isPending,
  })
}
