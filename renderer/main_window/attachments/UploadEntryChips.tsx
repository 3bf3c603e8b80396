import { memo } from 'react'
import { removeAttachmentEntry, type SetUploadEntries, type UploadEntry } from './attachmentEntries.ts'
import { UploadEntryChip } from './UploadEntryChip.tsx'

export interface UploadEntryChipsProps {
  entries: readonly UploadEntry[]
  setEntries: SetUploadEntries
  /** Each is linked as soon as it is uploaded, which can't be taken back until it is done. */
  linked?: boolean
}

/** One chip for each file. The progress of one draws no other anew. */
export const UploadEntryChips = ({ entries, ...options }: UploadEntryChipsProps) =>
  entries.map((entry) => <EntryChip key={entry.id} entry={entry} {...options} />)

type EntryChipProps = Omit<UploadEntryChipsProps, 'entries'> & { entry: UploadEntry }

const EntryChip = memo(function EntryChip({ entry, setEntries, linked = false }: EntryChipProps) {
  return (
    <UploadEntryChip
      entry={entry}
      onRemove={() => removeAttachmentEntry(entry, setEntries)}
      isLinking={linked && entry.status === 'ready'}
    />
  )
})
