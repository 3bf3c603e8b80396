import { createHash } from 'node:crypto'
import { mkdirSync, mkdtempSync, rmSync } from 'node:fs'
import { readFile, rename, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import type { TokenState } from './auth/tokens.ts'
import type { ServiceData } from './data.ts'
import { createDemoData } from './demo/index.ts'

const SAVE_DELAY = 200

interface Stored {
  /** Names the demo data that the stored data grew out of. */
  demo: string
  data: ServiceData
  tokens: TokenState
}

interface State extends Omit<Stored, 'demo'> {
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

const MOMENT = /\d{4}-\d\d-\d\d(T[\d:.]+Z)?/g

/** The same on every day and in every time zone, but not once a row has changed or has another field. */
const fingerprintOf = (demo: ServiceData) =>
  createHash('sha256').update(JSON.stringify(demo).replace(MOMENT, '')).digest('base64url')

/** What an earlier run left, with the meetings of these days added: the demo's calendar would soon be empty. */
function resume(stored: ServiceData, fresh: ServiceData): ServiceData {
  const eventIds = new Set(fresh.calendarEvents.map(({ reference }) => reference.external_event_id))
  const earlier = stored.calendarEvents.filter(({ reference }) => !eventIds.has(reference.external_event_id))
  return {
    ...stored,
    calendarEvents: [...earlier, ...fresh.calendarEvents],
    // A brief that was prepared again stays, as long as its meeting is the same.
    meetingPreps: fresh.meetingPreps.map((prep) => {
      const known = stored.meetingPreps.find(({ id }) => id === prep.id)
      return known?.event.external_event_id === prep.event.external_event_id ? known : prep
    }),
  }
}

/** The demo workspace, or what an earlier run left of it in the folder. */
export async function openState(lasting?: string): Promise<State> {
  const folder = lasting ?? mkdtempSync(path.join(tmpdir(), 'tavrin-service-'))
  for (const name of ['audio', 'uploads']) mkdirSync(path.join(folder, name), { recursive: true })
  const file = path.join(folder, 'service.json')
  const stored = await read(file)
  const fresh = createDemoData()
  // Nothing is compared with what ends with its service, and this takes a good part of the start.
  const demo = lasting ? fingerprintOf(fresh) : ''
  // Rows of another demo wouldn't fit the code that reads them. Sign-ins stay.
  const data = stored.data && stored.demo === demo ? resume(stored.data, fresh) : fresh
  const tokens = stored.tokens ?? {}
  let timer: NodeJS.Timeout | undefined
  let writing: Promise<void> = Promise.resolve()

  const write = () => {
    clearTimeout(timer)
    timer = undefined
    const text = JSON.stringify({ demo, data, tokens } satisfies Stored)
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
