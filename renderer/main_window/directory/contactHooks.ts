/*
 * Reads and changes contacts through the API and keeps the query caches in step, along the same
 * lines as the company hooks. Lists, search and single reads go through the shared query helpers.
 * After a successful change the contact's own entry is written or removed first, and then the
 * queries that may show it are invalidated. Field edits on one record go through the last hook,
 * which wraps the update mutation.
 */
import { useLingui } from '@lingui/react/macro'
import { api, type Contact, type ContactListQuery, type ContactUpdate, type Id } from '~/api/index.ts'
import {
  invalidateCreatedEntityRelations,
  invalidateEntityActivities,
  invalidateLinkedEntities,
} from '../entities/entityCaches.ts'
import { FOLLOWED } from '../core/query/lostAccess.ts'
import type { PagedQuerySettings, QuerySettings } from '../core/query/settings.ts'
import { useReadNow } from '../core/query/useReadNow.ts'
import { useApiMutation, useApiPages, useApiQuery, useOperationCaches } from '../core/query/useOperation.ts'
import { invalidateContactLists, removeContactQuery, setContactQueryData } from './directoryCaches.ts'
import { useRecordUpdate } from '../core/query/useRecordUpdate.ts'
import { NEWEST_FIRST, useSendOnce } from '../core/query/useSendOnce.ts'

/**
 * The caller's settings are spread last and so override FOLLOWED. The search below doesn't take
 * FOLLOWED at all.
 */
export const useContacts = (workspaceId: Id, query?: ContactListQuery, settings?: PagedQuerySettings<'listContacts'>) =>
  useApiPages('listContacts', { path: { workspace_id: workspaceId }, query }, { ...FOLLOWED, ...settings })

export const useContactSearch = (
  workspaceId: Id,
  query?: { q?: string; page_size?: number },
  settings?: PagedQuerySettings<'searchContacts'>,
) => useApiPages('searchContacts', { path: { workspace_id: workspaceId }, query }, settings)

export const useContact = (workspaceId: Id, contactId: Id, settings?: QuerySettings<'fetchContact'>) =>
  useApiQuery('fetchContact', { path: { workspace_id: workspaceId, contact_id: contactId } }, settings)

export function useCreateContactMutation() {
  const caches = useOperationCaches()
  return useSendOnce('createContact', {
    // Returns the contacts from the newest page that changed strictly after `since`. One whose
    // time equals `since` is left out, and an older contact edited meanwhile is let in.
    async readNewest({ path }, options, since) {
      const { data } = await api.listContacts({ ...options, path, query: NEWEST_FIRST })
      return data.items.filter(({ entity }) => entity.updated_at > since)
    },
    // The new contact is cached from the answer, so its page can show without waiting for a read.
    // The body tells which linked records need fresh relations.
    onSuccess: (contact, { body }) => {
      setContactQueryData(caches, contact)
      invalidateContactLists(caches, contact.workspace_id)
      invalidateCreatedEntityRelations(caches, contact.workspace_id, body)
    },
  })
}

export function useUpdateContactMutation() {
  const caches = useOperationCaches()
  return useApiMutation('updateContact', {
    // Which fields changed makes no difference here: any update refreshes the contact lists and
    // the activity history. A company's update looks at its body, because contacts show parts of
    // it.
    onSuccess: (contact) => {
      setContactQueryData(caches, contact)
      invalidateContactLists(caches, contact.workspace_id)
      invalidateEntityActivities(caches, contact.workspace_id, contact.id)
    },
  })
}

/**
 * Takes the contact before the deletion, as the success handler uses its id and workspace and not
 * the answer.
 */
export function useDeleteContactMutation(contact: Pick<Contact, 'id' | 'workspace_id'>) {
  const caches = useOperationCaches()
  return useApiMutation('deleteContact', {
    onSuccess: () => {
      removeContactQuery(caches, contact)
      // The lists that may have shown it, but not its own links and history: its page may not have gone yet.
      invalidateLinkedEntities(caches, contact.workspace_id, [])
      // Single contacts aren't invalidated here, unlike after the deletion of a company, which
      // contacts may name.
      caches.invalidate(['searchWorkspace', 'fetchEntitySuggestions'], { path: { workspace_id: contact.workspace_id } })
    },
  })
}

/** Changes fields of one contact, and tells of a refusal. */
export function useUpdateContact(contact: Pick<Contact, 'id' | 'workspace_id'>) {
  const { t } = useLingui()
  // Used for both the change and the read, so they can't drift to different contacts.
  const path = { workspace_id: contact.workspace_id, contact_id: contact.id }
  const readNow = useReadNow()
  const { mutateAsync, isPending } = useUpdateContactMutation()
  return useRecordUpdate({
    failureTitle: t`Couldn't update contact`,
    // The body holds the fields to change, and a failure is told under the title above.
    send: (body: ContactUpdate) => mutateAsync({ path, body }),
    read: () => readNow('fetchContact', { path }),
    isPending,
  })
}
