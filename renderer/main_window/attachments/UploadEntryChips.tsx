import { memo } from 'react'
import { removeAttachmentEntry, type SetUploadEntries, type UploadEntry } from './attachmentEntries.ts'
import { UploadEntryChip } from './UploadEntryChip.tsx'

export interface UploadEntryChipsProps {
  entries: readonly UploadEntry[]
  setEntries: SetUploadEntries
}

/** One chip for each file. The progress of one draws no other anew. */
export const UploadEntryChips = ({ entries, setEntries }: UploadEntryChipsProps) =>
  entries.map((entry) => <EntryChip key={entry.id} entry={entry} setEntries={setEntries} />)

const EntryChip = memo(function EntryChip({ entry, setEntries }: { entry: UploadEntry; setEntries: SetUploadEntries }) {
  return <UploadEntryChip entry={entry} onRemove={() => removeAttachmentEntry(entry, setEntries)} />
})
