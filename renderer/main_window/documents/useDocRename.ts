import type { FileRecord } from '~/api/index.ts'
import { useRenameFile } from './docMutations.ts'

/** Gives the document a new title, which may be empty. Throws the service's refusal. */
export function useDocRename({ id: file_id, workspace_id }: FileRecord): (title: string) => Promise<FileRecord> {
  const { mutateAsync } = useRenameFile()
  return (title) => mutateAsync({ path: { workspace_id, file_id }, body: { title: title.trim() } })
}
