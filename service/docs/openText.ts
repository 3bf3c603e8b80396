import type { FileRow } from '../data.ts'
import { createDemoBlocks } from './blocks.ts'

/**
 * Gives a demo document its blocks, and a revision from when half of it had been written. Doing this for all of them
 * would be most of the service's start.
 */
export function openText(file: FileRow): FileRow {
  if (file.text === undefined) return file
  const blocks = createDemoBlocks(file.id, file.text)
  delete file.text
  if (blocks.length === 0) return file
  const authors = [{ user_id: file.owner_id, is_ai: false }]
  const half = blocks.slice(0, Math.ceil(blocks.length / 2))
  return Object.assign(file, {
    revision: 2,
    blocks,
    revisions: [
      { revision: 1, updated_at: file.created_at, authors, blocks: half },
      { revision: 2, updated_at: file.updated_at, authors, blocks },
    ],
  })
}
