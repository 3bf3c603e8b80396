import { randomUUID } from 'node:crypto'
import { linkSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, watch, writeFileSync } from 'node:fs'
import path from 'node:path'
import { systemFolder } from './options.ts'

/** What a start that finds another instance hands over to it. */
interface Start {
  args: string[]
  folder: string
}

const lockFile = path.join(systemFolder, 'instance')
const startsFolder = path.join(systemFolder, 'starts')

/** Process ids are used again, so the moment of its start tells a process from a later one, where the system says it. */
function identity(pid: number): string | undefined {
  try {
    process.kill(pid, 0)
  } catch {
    return undefined
  }
  try {
    const stat = readFileSync(`/proc/${pid}/stat`, 'utf8')
    return `${pid} ${stat.slice(stat.lastIndexOf(')')).split(' ')[20]}`
  } catch {
    return `${pid}`
  }
}

function holder(): string | undefined {
  try {
    return readFileSync(lockFile, 'utf8')
  } catch {
    return undefined
  }
}

export function isHeldByAnother(): boolean {
  const held = holder()
  return held !== undefined && held !== identity(process.pid) && held === identity(Number.parseInt(held, 10))
}

function hold(): boolean {
  // Linked into place, so that nobody finds it half written.
  const draft = `${lockFile}.${process.pid}`
  writeFileSync(draft, identity(process.pid)!)
  try {
    linkSync(draft, lockFile)
    return true
  } catch {
    if (isHeldByAnother()) return false
    // Left behind by an instance that was killed.
    rmSync(lockFile, { force: true })
    return hold()
  } finally {
    rmSync(draft, { force: true })
  }
}

/** Becomes the one instance, or hands this start over to it. */
export function takeLock(start: Start, onStart: (start: Start) => void): boolean {
  mkdirSync(startsFolder, { recursive: true })
  if (!hold()) {
    const file = path.join(startsFolder, randomUUID())
    writeFileSync(file, JSON.stringify(start))
    renameSync(file, `${file}.json`)
    return false
  }
  for (const name of readdirSync(startsFolder)) rmSync(path.join(startsFolder, name))
  watch(startsFolder, { persistent: false }, () => {
    for (const name of readdirSync(startsFolder).filter((file) => file.endsWith('.json'))) {
      const file = path.join(startsFolder, name)
      const handedOver = JSON.parse(readFileSync(file, 'utf8')) as Start
      rmSync(file)
      onStart(handedOver)
    }
  })
  return true
}
