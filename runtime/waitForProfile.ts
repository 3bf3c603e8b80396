import { readlink } from 'node:fs/promises'
import path from 'node:path'
import { setTimeout } from 'node:timers/promises'

function isRunning(pid: number): boolean {
  try {
    return process.kill(pid, 0)
  } catch {
    return false
  }
}

/**
 * The browser of a host that was killed ends a moment after it. Until then it writes to its profile, and another one
 * won't start there.
 */
export async function waitForProfile(profile: string, limitMs = 5000): Promise<void> {
  const holder = await readlink(path.join(profile, 'SingletonLock')).catch(() => undefined)
  const pid = Number(holder?.split('-').at(-1))
  if (!pid || !isRunning(pid) || limitMs <= 0) return
  await setTimeout(20)
  return waitForProfile(profile, limitMs - 20)
}
