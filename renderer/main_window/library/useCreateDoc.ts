import { useLingui } from '@lingui/react/macro'
import type { FileRecord, Id, ItemLocation } from '~/api/index.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { useCreateDocMutation } from '../documents/docMutations.ts'

/** Creates empty docs, and hands each to the caller, who usually opens it. */
export function useCreateDoc(workspaceId: Id, onCreated: (doc: FileRecord) => void) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync, isPending } = useCreateDocMutation()

  async function create(location: ItemLocation): Promise<void> {
    let doc: FileRecord
    try {
      doc = await mutateAsync({ path: { workspace_id: workspaceId }, body: { location } })
    } catch (error) {
      showFailure(t`Couldn't create doc`, error)
      return
    }
    onCreated(doc)
  }
  return { create, isPending }
}
