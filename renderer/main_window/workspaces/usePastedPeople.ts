import { useEffect, useRef, useState, type ClipboardEvent } from 'react'
import { useLingui } from '@lingui/react/macro'
import { api, type ApiClient, type Id, type WorkspaceMember } from '~/api/index.ts'
import { splitTags } from '~/ui/combobox/splitTags.ts'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { isEmail } from '../core/limits/validators.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'

type User = WorkspaceMember['user']

/** The member with that address, or the address itself. */
export async function findPerson(client: ApiClient, workspace_id: Id, address: string): Promise<User | string> {
  const query = { q: address }
  const { data } = await api.listWorkspaceMembers({ client, path: { workspace_id }, query, throwOnError: true })
  return data.items.find(({ user }) => user.email.toLowerCase() === address.toLowerCase())?.user ?? address
}

/** For a field that takes one person at a time: a pasted list of addresses adds all of them, members as such. */
export function usePastedPeople(workspace_id: Id, onPasted: (people: (User | string)[]) => void) {
  const { t } = useLingui()
  const client = useApiClient()
  const showFailure = useFailureToast()
  const [isFinding, setFinding] = useState(false)
  // What is there already may have changed until they are found.
  const add = useRef(onPasted)
  useEffect(() => void (add.current = onPasted))

  async function findAll(addresses: string[]): Promise<void> {
    setFinding(true)
    try {
      const people = await Promise.all(addresses.map((address) => findPerson(client, workspace_id, address)))
      add.current(people)
    } catch (error) {
      showFailure(t`Couldn't load members`, error)
    } finally {
      setFinding(false)
    }
  }
  return {
    isFinding,
    onPaste(event: ClipboardEvent): void {
      const addresses = splitTags(event.clipboardData.getData('text')).filter(isEmail)
      if (addresses.length < 2) return
      event.preventDefault()
      void findAll(addresses)
    },
  }
}
