import { mkdirSync, mkdtempSync, rmSync } from 'node:fs'
import { readFile, rename, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import type { TokenState } from './auth/tokens.ts'
import type { ServiceData } from './data.ts'
import { createDemoData } from './demo/index.ts'

const SAVE_DELAY = 200
/** Raise it when stored rows would no longer fit the code: the demo data then starts afresh, and sign-ins stay. */
const FORMAT = 1

interface Stored {
  format: number
  data: ServiceData
  tokens: TokenState
}

interface State extends Omit<Stored, 'format'> {
  /** Where uploads and audio go. */
  folder: string
  /** Writes soon, once for many changes. */
  save(): void
  close(): Promise<void>
}

async function read(file: string): Promise<Partial<Stored>> {
  try {
    return JSON.parse(await readFile(file, 'utf8')) as Stored
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return {}
    throw error
  }
}

/** What an earlier run left, with the meetings of these days added: the demo's calendar would soon be empty. */
function restore({ format, data: stored }: Partial<Stored>): ServiceData {
  const fresh = createDemoData()
  if (!stored || format !== FORMAT) return fresh
  const eventIds = new Set(fresh.calendarEvents.map(({ reference }) => reference.external_event_id))
  const earlier = stored.calendarEvents.filter(({ reference }) => !eventIds.has(reference.external_event_id))
  return {
    ...stored,
    calendarEvents: [...earlier, ...fresh.calendarEvents],
    meetingPreps: fresh.meetingPreps,
  }
}

/** The demo workspace, or what an earlier run left of it in the folder. */
export async function openState(lasting?: string): Promise<State> {
  const folder = lasting ?? mkdtempSync(path.join(tmpdir(), 'tavrin-service-'))
  for (const name of ['audio', 'uploads']) mkdirSync(path.join(folder, name), { recursive: true })
  const file = path.join(folder, 'service.json')
  const stored = await read(file)
  const data = restore(stored)
  const tokens = stored.tokens ?? {}
  let timer: NodeJS.Timeout | undefined
  let writing: Promise<void> = Promise.resolve()

  const write = () => {
    clearTimeout(timer)
    timer = undefined
    const text = JSON.stringify({ format: FORMAT, data, tokens } satisfies Stored)
    writing = writing.then(async () => {
      await writeFile(`${file}.tmp`, text, { mode: 0o600 })
      await rename(`${file}.tmp`, file)
    })
    return writing
  }

  return {
    data,
    tokens,
    folder,
    save: () => {
      if (lasting) timer ??= setTimeout(() => void write(), SAVE_DELAY)
    },
    async close() {
      if (lasting) await write()
      else rmSync(folder, { recursive: true })
    },
  }
}
