/*
 * Applies a list of edits to a document's blocks, all or none. The operations run in order on a
 * copy, each seeing what the earlier ones left, and placeOf finds their blocks by id. Any throw
 * leaves the caller's list as it was.
 */
import type { DocBlock, DocEditOperation, DocEditResult } from '~/api/records.ts'
import { Refusal } from '../rest/refusal.ts'
import { createBlocks } from './blocks.ts'

const refuse = (operation_index: number) =>
  new Refusal({ code: 'doc_edit_refused', operation_index, message: 'The doc has changed.' })

/** Applies the edits to a list of its own. One that doesn't fit the present blocks refuses them all. */
export function applyDocEdits(
  before: DocBlock[],
  operations: DocEditOperation[],
): { blocks: DocBlock[]; written: DocEditResult['blocks'] } {
  const blocks = [...before]
  const written: DocBlock[] = []

  // The hash is compared only when seen is given; inserts don't pass it, so their anchor may have
  // changed its content, but it has to exist.
  function placeOf(id: string, index: number, seen?: string): number {
    const place = blocks.findIndex((block) => block.id === id)
    if (place < 0 || (seen !== undefined && blocks[place]!.hash !== seen)) throw refuse(index)
    return place
  }

  operations.forEach((operation, index) => {
    switch (operation.type) {
      case 'insert': {
        const { anchor, side, markdown } = operation
        // At the end, side has no say.
        const at = anchor.type === 'end' ? blocks.length : placeOf(anchor.block_id, index) + (side === 'after' ? 1 : 0)
        const added = createBlocks(markdown)
        blocks.splice(at, 0, ...added)
        written.push(...added)
        break
      }
      case 'replace_block': {
        const at = placeOf(operation.block_id, index, operation.seen)
        // Empty markdown gives no first block, so the replaced one just disappears. Otherwise the
        // id stays while the hash is new, and a later operation on this block has to have seen the
        // new hash.
        const [first, ...others] = createBlocks(operation.markdown)
        // The block stays the same one, whatever it holds now.
        const added = first ? [{ ...first, id: operation.block_id }, ...others] : []
        blocks.splice(at, 1, ...added)
        written.push(...added)
        break
      }
      case 'delete':
        blocks.splice(placeOf(operation.block_id, index, operation.seen), 1)
        break
      default:
        // A new operation type fails the type check here until it has a case.
        operation satisfies never
    }
  })
  // Listed in the order of the operations, not of the document.
  return { blocks, written: written.map(({ id, hash }) => ({ id, hash })) }
}
