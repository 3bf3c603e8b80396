import type { DocBlock, DocEditResult, DocSave, Id, Timestamp } from '~/api/records.ts'
import type { EntityRow } from './entities.ts'

export interface LibraryData {
  files: FileRow[]
}

export type FileRow = EntityRow & {
  title: string
  revision: number
  blocks: DocBlock[]
  /** Oldest first; the last one is the present state. */
  revisions: RevisionRow[]
  /** Markdown in place of the blocks, until someone opens the file. */
  text?: string
  /** A colleague who has it open whenever somebody else does, and moves about in it. */
  companion_id?: Id
  /** The last save of each editor, which may be sent again. */
  saves: (DocSave & { answer: DocEditResult })[]
}

export interface RevisionRow {
  revision: number
  updated_at: Timestamp
  authors: { user_id: Id; is_ai: boolean }[]
  blocks: DocBlock[]
}
