import { rename } from 'node:fs/promises'
import { setTimeout } from 'node:timers/promises'

const HELD = ['EPERM', 'EACCES', 'EBUSY']
const PATIENCE_MS = 1000
const PAUSE_MS = 50

/** On Windows nothing can be moved, or replaced, while another program reads it, as virus scanners do with new files. */
export async function move(from: string, to: string, patienceMs = PATIENCE_MS): Promise<void> {
  try {
    await rename(from, to)
  } catch (error) {
    if (patienceMs <= 0 || !HELD.includes((error as NodeJS.ErrnoException).code ?? '')) throw error
    await setTimeout(PAUSE_MS)
    await move(from, to, patienceMs - PAUSE_MS)
  }
}
