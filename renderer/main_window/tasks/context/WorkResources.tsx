/*
 * Lists the files of a task or project beside the uploads that aren't linked yet. A chosen file is
 * uploaded first, then `link` passes its input to the owner; the entry leaves on success and turns
 * to failed otherwise. Entries, and the files known when each link began, are kept by `parentId`
 * outside the component, so both outlive it. Comparing the two lists of files shows whether a link
 * that seemed to fail went through after all, which keeps a retry from linking the file twice.
 */
import { useLayoutEffect, useRef } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import { FileArrowUpIcon } from '@phosphor-icons/react/FileArrowUp'
import type { Attachment, AttachmentInput, Id } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { isAttachedSince, type EntryFile, type UploadEntry } from '../../attachments/attachmentEntries.ts'
import { AttachmentChip } from '../../attachments/AttachmentChip.tsx'
import { AttachMenu } from '../../attachments/AttachMenu.tsx'
import { FileChooser } from '../../attachments/FileChooser.tsx'
import { FileRow } from '../../attachments/FileRow.tsx'
import { UploadEntryChips } from '../../attachments/UploadEntryChips.tsx'
import { useAttachmentFileUploads } from '../../attachments/useAttachmentFileUploads.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { useKeptState } from '../../core/useKeptState.ts'
import { WorkContextHeader } from './WorkContextHeader.tsx'

/** Links a file. Its owner calls one of the two functions when the service has answered, and tells of a failure. */
export type AttachResource = (input: AttachmentInput, onSuccess?: () => void, onFailure?: () => void) => void

export interface WorkResourcesProps {
  workspaceId: Id
  /** The task or project. */
  parentId: Id
  attachments: readonly Attachment[]
  /** Reads the files as they are by now. */
  readAttachments: () => Promise<readonly Attachment[]>
  onAttach: AttachResource
  onDetach: (attachmentId: Id) => void
  canUpdate: boolean
}

/**
 * One shared array, so the initial state keeps its identity between renders.
 */
const NO_ENTRIES: UploadEntry[] = []
/** By entry: the files that were there before it was linked. */
const NONE_BEFORE: Record<string, readonly Attachment[]> = {}

/**
 * The files of a task or project. What is being uploaded when the page is left is linked all the same, and shows again
 * on return.
 */
export function WorkResources(props: WorkResourcesProps) {
  const { workspaceId, parentId, attachments, readAttachments, onAttach, onDetach, canUpdate } = props
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const chooser = useRef<HTMLInputElement>(null)
  const { state: entries, change: setEntries } = useKeptState('resources', parentId, NO_ENTRIES)
  // Kept like the entries, since a failed entry that shows again on return still needs its earlier
  // files to be compared with.
  const { state: before, change: setBefore } = useKeptState('resources-before', parentId, NONE_BEFORE)
  // Only failed entries are tested: one still being linked leaves through its own callback. An
  // entry that failed before `link` ran has no record in `before` and stays.
  const isLinked = (entry: UploadEntry) =>
    entry.status === 'failed' && before[entry.id] && isAttachedSince(entry, attachments, before[entry.id]!)
  const hasLinked = entries.some(isLinked)
  // Runs after every render, as it has no dependency list; the check stops it from looping,
  // because the filtered entries make `hasLinked` false. A layout effect drops the entry before
  // the browser paints, so the failed chip and the attached file don't appear side by side.
  useLayoutEffect(() => {
    if (hasLinked) setEntries((all) => all.filter((entry) => !isLinked(entry)))
  })
  const upload = useAttachmentFileUploads(workspaceId, setEntries, link)

  // Runs once a file is uploaded. Its `attachments` are those of the render that made this
  // function, and the same list is stored in `before`, so a retry and `isLinked` compare with the
  // same files.
  function link(input: AttachmentInput, id: string, file: EntryFile) {
    // Changes go through the kept state by entry id, so they still reach the entry when the page
    // has been left meanwhile.
    const change = (status: Extract<UploadEntry, { status: 'ready' | 'failed' }>['status']) =>
      setEntries((all) => all.map((entry) => (entry.id === id ? { ...entry, ...states[status] } : entry)))
    // The upload is over by now, so there is nothing left to cancel, and retrying repeats the link
    // alone.
    const states = {
      ready: { status: 'ready', input },
      failed: { status: 'failed', errorMessage: '', cancel: () => {}, retry: () => void retry() },
    } as const
    const leave = () => setEntries((all) => all.filter((entry) => entry.id !== id))
    const attach = () => onAttach(input, leave, () => change('failed'))

    // Reads the files afresh before linking again, since the failed answer doesn't prove that the
    // link wasn't made. If the file has appeared, the entry just leaves. If the read itself fails,
    // the entry is failed again and can be retried.
    async function retry(): Promise<void> {
      change('ready')
      try {
        if (isAttachedSince(file, await readAttachments(), attachments)) leave()
        else attach()
      } catch (error) {
        change('failed')
        showFailure(t`Couldn't upload attachment`, error)
      }
    }
    // Recorded before the link is sent, so that a failure always finds the list to compare with.
    setBefore((all) => ({ ...all, [id]: attachments }))
    attach()
  }

  // Uploads under way count as content, so they stay in view even without attachments.
  const empty = attachments.length === 0 && entries.length === 0
  if (!canUpdate && empty) return null
  // A file picked from the menu is linked directly, with no entry and no callbacks; only files
  // from the chooser pass through `upload`.
  return (
    <Column gap="sm">
      <WorkContextHeader title={t`Resources`}>
        {canUpdate && (
          <AttachMenu
            trigger={
              <Button type="button" variant="ghost" size="sm" Icon={FileArrowUpIcon}>
                {t`Add attachment`}
              </Button>
            }
            onUpload={() => chooser.current?.click()}
            onPick={({ input }) => onAttach(input)}
          />
        )}
      </WorkContextHeader>
      {canUpdate && <FileChooser ref={chooser} onChoose={(files) => files.forEach(upload)} />}
      {empty ? (
        <Text color="textTertiary">
          <Trans>No attachments</Trans>
        </Text>
      ) : (
        <FileRow>
          {attachments.map((attachment) => (
            <AttachmentChip
              key={attachment.id}
              attachment={attachment}
              onRemove={canUpdate ? () => onDetach(attachment.id) : undefined}
            />
          ))}
          <UploadEntryChips linked entries={entries} setEntries={setEntries} />
        </FileRow>
      )}
    </Column>
  )
}
