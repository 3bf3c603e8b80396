import type { DocBlock, FileEvent, Id } from '~/api/records.ts'
import type { FileRow } from '../data.ts'
import { later } from '../later.ts'

const STEP_MS = 900
/** Moves in one block before the next is read. */
const STEPS = 6

const lengthOf = (block: DocBlock) =>
  block.type === 'paragraph' || block.type === 'heading' ? block.text.reduce((sum, { t }) => sum + t.length, 0) : 0

/** Reads a document with the caret, now and then selecting a few words, for as long as somebody watches. */
export function moveAbout(
  file: FileRow,
  user_id: Id,
  tell: (event: FileEvent) => void,
  isWatched: () => boolean,
): void {
  let step = 0
  const move = () => {
    const blocks = file.blocks.filter((block) => lengthOf(block) > 0)
    const block = blocks[Math.floor(step / STEPS) % Math.max(1, blocks.length)]
    if (!isWatched()) return
    if (block) {
      const part = (step % STEPS) + 1
      const head = 1 + Math.round((lengthOf(block) * part) / STEPS)
      const anchor = part === STEPS ? Math.max(1, head - 12) : head
      tell({ type: 'cursor', user_id, client_id: `companion-${user_id}`, block_id: block.id, anchor, head })
    }
    step++
    later(STEP_MS, move)
  }
  later(STEP_MS, move)
}
