import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { FileRecord, Id, ItemLocation } from '~/api/index.ts'
import { isWriting } from '~/ui/focus/keyPlaces.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { useCreateDocMutation } from '../documents/docMutations.ts'

/** Creates empty docs, and hands each to the caller, who usually opens it. Until that is done there won't be another. */
export function useCreateDoc(workspaceId: Id, onCreated: (doc: FileRecord) => Promise<void> | void) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync } = useCreateDocMutation()
  const [isPending, setPending] = useState(false)

  async function create(location: ItemLocation): Promise<void> {
    if (isPending) return
    setPending(true)
    const { pathname } = window.location
    try {
      const doc = await mutateAsync({ path: { workspace_id: workspaceId }, body: { location } })
      // Who has gone on to something else meanwhile stays there.
      if (pathname === window.location.pathname && !isWriting()) await onCreated(doc)
    } catch (error) {
      showFailure(t`Couldn't create doc`, error)
    } finally {
      setPending(false)
    }
  }
  return { create, isPending }
}
