import type { FileRecord, Id } from '~/api/index.ts'
import { useRenameFile } from './docMutations.ts'

/** A document as any list has it. */
export type DocReference = Pick<FileRecord, 'id' | 'title'> & { workspace: { id: Id } }

/** Gives the document a new title, which may be empty. Throws the service's refusal. */
export function useDocRename({ id: file_id, workspace }: DocReference): (title: string) => Promise<FileRecord> {
  const { mutateAsync } = useRenameFile()
  return (title) => mutateAsync({ path: { workspace_id: workspace.id, file_id }, body: { title: title.trim() } })
}
