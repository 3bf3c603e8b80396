import { useCallback, useState } from 'react'
import type { Attachment, AttachmentInput, DriveFileInput, Id, UploadedFileInput } from '~/api/index.ts'
import { useKeptState } from '../core/useKeptState.ts'
import type { CancelUpload, UploadCallbacks } from './useAttachmentUpload.ts'

export interface EntryFile {
  name: string
  /** In bytes; files on a drive have none. */
  size?: number
  mimeType: string | null
}

/** One file in an editor of attachments. */
export type UploadEntry = EntryFile & { id: string } & (
    | { status: 'uploading'; loaded: number; cancel: CancelUpload }
    | { status: 'ready'; input: AttachmentInput }
    | { status: 'failed'; errorMessage: string; retry: () => void; cancel: CancelUpload }
    | { status: 'existing' }
  )

/** Takes an updater only: several uploads change the list at the same time. */
export type SetUploadEntries = (update: (entries: UploadEntry[]) => UploadEntry[]) => void

interface EntryUploadOptions {
  id: string
  setEntries: SetUploadEntries
  start: (callbacks: UploadCallbacks) => CancelUpload
  onFailed: (message: string) => void
  onUploaded?: (input: UploadedFileInput, id: string, file: EntryFile) => void
}

/** Adds a file to the list and keeps its entry current while it is uploaded. */
export function startAttachmentEntryUpload(
  { name, size, mimeType }: Required<EntryFile>,
  { id, setEntries, start, onFailed, onUploaded }: EntryUploadOptions,
): void {
  const base = { id, name, size, mimeType }
  const change = (next: (entry: UploadEntry) => UploadEntry) =>
    setEntries((entries) => entries.map((entry) => (entry.id === id ? next(entry) : entry)))

  const cancel = start({
    onRetrying: () => change(() => ({ ...base, status: 'uploading', loaded: 0, cancel })),
    onProgress: (loaded) => change((entry) => (entry.status === 'uploading' ? { ...entry, loaded } : entry)),
    onUploaded: (input) => {
      change(() => ({ ...base, status: 'ready', input }))
      onUploaded?.(input, id, base)
    },
    onFailed: (errorMessage, retry) => {
      change(() => ({ ...base, status: 'failed', errorMessage, retry, cancel }))
      onFailed(errorMessage)
    },
  })
  setEntries((entries) => [...entries, { ...base, status: 'uploading', loaded: 0, cancel }])
}

/** A file chosen on a drive needs no upload. */
export function addPickedAttachment(
  pick: { name: string; input: DriveFileInput; mime_type: string },
  id: string,
  setEntries: SetUploadEntries,
): void {
  const { name, input, mime_type: mimeType } = pick
  setEntries((entries) => [...entries, { id, name, mimeType, status: 'ready', input }])
}

const cancelUpload = (entry: UploadEntry) => {
  if (entry.status === 'uploading' || entry.status === 'failed') entry.cancel()
}

export function removeAttachmentEntry(entry: UploadEntry, setEntries: SetUploadEntries): void {
  cancelUpload(entry)
  setEntries((entries) => entries.filter(({ id }) => id !== entry.id))
}

const existingEntry = ({ id, name, mime_type, source }: Attachment): UploadEntry => ({
  id,
  name,
  mimeType: mime_type,
  ...(source.type === 'upload' && { size: source.size }),
  status: 'existing',
})

/**
 * Whether a file is among those that weren't there before it was sent. Its answer was lost then, and sending it again
 * would attach it twice.
 */
export const isAttachedSince = (file: EntryFile, attachments: readonly Attachment[], before: readonly Attachment[]) =>
  attachments.some(
    ({ id, name, source }) =>
      name === file.name &&
      (source.type !== 'upload' || source.size === file.size) &&
      before.every((known) => known.id !== id),
  )

export interface AttachmentChanges {
  addedAttachments: AttachmentInput[]
  removedIds: Id[]
  /** A file is still on its way or has failed: nothing can be sent yet. */
  blocked: boolean
}

interface EditedAttachments {
  /** Those that the text had when its editor first opened. */
  initial: readonly Attachment[]
  entries: UploadEntry[]
}

/**
 * The files of a text that is being written, beginning with those that it has already. Whatever has been attached
 * elsewhere since the editor opened isn't the editor's to remove. As an unsent text does, they wait for whoever comes
 * back, and go on being uploaded meanwhile, until the function that comes last is called.
 */
export function useAttachmentEntries(
  attachments: readonly Attachment[],
  draftKey: string,
): [UploadEntry[], SetUploadEntries, AttachmentChanges, () => void] {
  const [unedited] = useState(() => ({ initial: attachments, entries: attachments.map(existingEntry) }))
  const { state, change, forget } = useKeptState<EditedAttachments>('attachments', draftKey, unedited, true)
  const { initial, entries } = state
  const setEntries: SetUploadEntries = useCallback(
    (update) => change((edited) => ({ ...edited, entries: update(edited.entries) })),
    [change],
  )
  function end() {
    entries.forEach(cancelUpload)
    forget()
  }

  const stayed = new Set(entries.filter(({ status }) => status === 'existing').map(({ id }) => id))
  const changes = {
    addedAttachments: entries.flatMap((entry) =>
      entry.status === 'ready' && !isAttachedSince(entry, attachments, initial) ? [entry.input] : [],
    ),
    removedIds: initial.map(({ id }) => id).filter((id) => !stayed.has(id)),
    blocked: entries.some(({ status }) => status === 'uploading' || status === 'failed'),
  }
  return [entries, setEntries, changes, end]
}
