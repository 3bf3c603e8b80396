/*
 * Makes attachment rows from uploads or drive files and turns stored ids back into what a client
 * sees. Records hold only the ids: `addAttachments` and `changeAttachments` return them, and the
 * caller has to keep the list.
 */
import type { Attachment, AttachmentInput, Id } from '~/api/records.ts'
import type { AttachmentRow } from './data.ts'
import { driveFileUrl, driveNodes } from './demo/drives.ts'
import { business, find } from './rest/refusal.ts'
import { byId, type Viewer } from './views/viewer.ts'

/** Makes attachments of what a request links, and gives their ids for the record that holds them. */
export function addAttachments({ data }: Viewer, workspace_id: Id, inputs: AttachmentInput[] = []): Id[] {
  // All rows are built before the first is stored, so one refused input leaves no attachments
  // behind from the same request.
  const rows = inputs.map((input): AttachmentRow => {
    const id = crypto.randomUUID()
    // The key that is present tells an upload from a drive file.
    if ('storage_object_id' in input) {
      const { mime_type, size } = find(data.uploads, 'id', input.storage_object_id, 'storage_object')
      return { id, workspace_id, ...input, mime_type: mime_type || null, size, web_url: null }
    }
    const account = find(data.driveAccounts, 'id', input.integration_id, 'integration')
    const file = driveNodes(account.integration_name).find((node) => node.id === input.reference)
    // An unknown reference, a node that isn't a file and a locked file all get the same refusal.
    if (file?.kind !== 'file' || file.locked) throw business('external_file_unavailable')
    const { name, mime_type } = file
    return { id, workspace_id, name, mime_type, storage_object_id: null, size: 0, web_url: driveFileUrl(file) }
  })
  data.attachments.push(...rows)
  return rows.map(({ id }) => id)
}

interface AttachmentChange {
  linking_attachments?: AttachmentInput[]
  unlinking_attachment_ids?: Id[]
}

/** The ids after a change that links some and unlinks others. */
export const changeAttachments = (viewer: Viewer, workspaceId: Id, ids: Id[], change: AttachmentChange): Id[] => [
  ...ids.filter((id) => !change.unlinking_attachment_ids?.includes(id)),
  ...addAttachments(viewer, workspaceId, change.linking_attachments),
]

/**
 * Keeps the order of the ids and leaves out those without a row.
 */
export const viewAttachments = ({ data }: Viewer, ids: Id[]): Attachment[] =>
  ids
    .map((id) => byId(data.attachments, id))
    .filter((row) => row !== undefined)
    .map(({ id, name, mime_type, storage_object_id, size, web_url }) => ({
      id,
      name,
      mime_type,
      source: storage_object_id === null ? { type: 'external_file', web_url } : { type: 'upload', size },
    }))
