import type { DocBlock } from '~/api/records.ts'
import type { FileRow, RevisionRow } from '../data.ts'
import { LONG_TEXTS } from '../demo/longTexts.ts'
import { createDemoBlocks } from './blocks.ts'

/**
 * Gives a demo document its blocks, and the revisions that it grew by. Doing this for all of them would be most of the
 * service's start.
 */
export function openText(file: FileRow): FileRow {
  if (file.text === undefined) return file
  const blocks = createDemoBlocks(file.id, LONG_TEXTS[file.id]?.(file) ?? file.text)
  delete file.text
  if (blocks.length === 0) return file
  const revisions = file.id === 'doc-release-notes' ? weeklyRevisions(file, blocks) : firstRevisions(file, blocks)
  return Object.assign(file, { blocks, revisions, revision: revisions.length })
}

/** One from when half of it had been written, and the present one. */
function firstRevisions({ owner_id, created_at, updated_at }: FileRow, blocks: DocBlock[]): RevisionRow[] {
  const authors = [{ user_id: owner_id, is_ai: false }]
  const half = blocks.slice(0, Math.ceil(blocks.length / 2))
  return [
    { revision: 1, updated_at: created_at, authors, blocks: half },
    { revision: 2, updated_at, authors, blocks },
  ]
}

const WEEK = 7 * 86_400_000
const WRITERS = ['marcus', 'bao', 'linh', 'tomas', 'aisha']

/** Each added a section at the top; some were drafted by the assistant, some written by two. */
function weeklyRevisions({ updated_at }: FileRow, blocks: DocBlock[]): RevisionRow[] {
  const starts = blocks.flatMap(({ type }, index) => (type === 'heading' ? index : []))
  return starts.toReversed().map((start, index) => {
    const writer = (offset: number) => WRITERS[(index + offset) % WRITERS.length]!
    return {
      revision: index + 1,
      updated_at: new Date(Date.parse(updated_at) - (starts.length - 1 - index) * WEEK).toISOString(),
      authors: [
        { user_id: writer(0), is_ai: index % 6 === 4 },
        ...(index % 4 === 1 ? [{ user_id: writer(2), is_ai: false }] : []),
      ],
      blocks: blocks.slice(start),
    }
  })
}
