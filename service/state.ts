import { mkdir, readFile, rename, writeFile } from 'node:fs/promises'
import path from 'node:path'
import type { TokenState } from './auth/tokens.ts'
import type { ServiceData } from './data.ts'
import { createDemoData } from './demo/index.ts'

const SAVE_DELAY = 200

interface State {
  data: ServiceData
  tokens: TokenState
  /** Writes soon, once for many changes. */
  save(): void
  close(): Promise<void>
}

async function read(file: string): Promise<Pick<State, 'data' | 'tokens'> | undefined> {
  try {
    return JSON.parse(await readFile(file, 'utf8'))
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return undefined
    throw error
  }
}

/** The demo workspace, or what an earlier run left of it in the folder. */
export async function openState(folder?: string): Promise<State> {
  const file = folder && path.join(folder, 'service.json')
  const { data, tokens } = (file && (await read(file))) || { data: createDemoData(), tokens: {} }
  let timer: NodeJS.Timeout | undefined
  let writing: Promise<void> = Promise.resolve()

  const write = () => {
    clearTimeout(timer)
    timer = undefined
    if (!folder || !file) return writing
    const text = JSON.stringify({ data, tokens })
    writing = writing.then(async () => {
      await mkdir(folder, { recursive: true })
      await writeFile(`${file}.tmp`, text, { mode: 0o600 })
      await rename(`${file}.tmp`, file)
    })
    return writing
  }

  return {
    data,
    tokens,
    save: () => void (timer ??= file ? setTimeout(() => void write(), SAVE_DELAY) : undefined),
    close: async () => void (await write()),
  }
}
