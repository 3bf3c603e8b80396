import { writeFile } from 'node:fs/promises'
import { move } from './move.ts'

/** Writes a sibling ending in `.tmp` and moves it into place, so that the file always holds one whole record. */
export async function writeFileAtomically(
  path: string,
  data: string | Uint8Array,
  { mode }: { mode?: number } = {},
): Promise<void> {
  const temporary = `${path}.tmp`
  await writeFile(temporary, data, { mode, flush: true })
  await move(temporary, path)
}
