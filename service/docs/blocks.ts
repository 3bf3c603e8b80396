import type { DocBlock, Id } from '~/api/records.ts'
import { parseBlocks, type BlockContent } from './parseBlocks.ts'

/** Short, and the same for the same content. */
function hashOf(content: BlockContent): string {
  let [a, b] = [0x811c9dc5, 0x1b873593]
  for (const character of JSON.stringify(content)) {
    const code = character.codePointAt(0)!
    a = Math.imul(a ^ code, 0x01000193)
    b = Math.imul(b + code, 0x85ebca6b) ^ (b >>> 13)
  }
  return (a >>> 0).toString(36) + (b >>> 0).toString(36)
}

export const createBlocks = (markdown: string, newId: () => Id = () => crypto.randomUUID()): DocBlock[] =>
  parseBlocks(markdown, (content) => ({ id: newId(), hash: hashOf(content), ...content }) as DocBlock)

/** Blocks of the demo, which are named in the same way at every start. */
export function createDemoBlocks(fileId: Id, markdown: string): DocBlock[] {
  let count = 0
  return createBlocks(markdown, () => `${fileId}-block-${++count}`)
}
