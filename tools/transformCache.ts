import { createHash, randomUUID } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, readdirSync, rmSync } from 'node:fs'
import { readFile, rename, writeFile } from 'node:fs/promises'
import path from 'node:path'
import type { Plugin } from 'vite'

const root = path.resolve(import.meta.dirname, '..')
const hash = (...texts: string[]) => texts.reduce((sum, text) => sum.update(text).update('\0'), createHash('sha1'))

/** Goes with the packages and the settings that the transforms depend on. */
function openFolder(): string {
  const all = path.join(root, 'node_modules/.cache/transforms')
  const makers = ['package-lock.json', 'vite.config.ts', 'tools/messages.ts', 'tools/transformCache.ts']
  const name = hash(...makers.map((file) => readFileSync(path.join(root, file), 'utf8'))).digest('hex')
  const folder = path.join(all, name)
  if (existsSync(folder)) return folder
  if (existsSync(all)) for (const old of readdirSync(all)) rmSync(path.join(all, old), { recursive: true, force: true })
  mkdirSync(folder, { recursive: true })
  return folder
}

interface Made {
  result: unknown
  /** What the plugin notes of a file beside its code. */
  note?: unknown
}

interface Notes {
  get(id: string): unknown
  set(id: string, note: unknown): void
}

type Handler = (this: unknown, code: string, id: string, ...rest: unknown[]) => unknown

interface CacheOptions {
  notes?: Notes
  /** Tells apart the ways in which the plugin may be set up. */
  setup?: string
}

/** Keeps what a slow plugin makes of a file, so that the next development server or test run has it at once. */
export function cacheTransforms(plugin: Plugin, { notes, setup = '' }: CacheOptions = {}): Plugin {
  const { transform } = plugin
  if (!transform) return plugin
  const { handler, ...rest } = typeof transform === 'function' ? { handler: transform } : transform
  const make = handler as Handler
  let folder: string | undefined

  async function transformOnce(this: { environment: { mode: string } }, code: string, id: string, ...more: unknown[]) {
    if (this.environment.mode !== 'dev') return make.call(this, code, id, ...more)
    folder ??= openFolder()
    const file = path.join(folder, hash(plugin.name, setup, process.env.NODE_ENV ?? '', id, code).digest('hex'))
    const known = await readFile(file, 'utf8').catch(() => undefined)
    if (known !== undefined) {
      const { result, note } = JSON.parse(known) as Made
      if (note) notes?.set(id, note)
      return result
    }
    const result = (await make.call(this, code, id, ...more)) ?? null
    // Several pages may ask for the same file at once.
    const part = `${file}.${randomUUID()}`
    await writeFile(part, JSON.stringify({ result, note: notes?.get(id) } satisfies Made))
    await rename(part, file)
    return result
  }
  return { ...plugin, transform: { ...rest, handler: transformOnce as never } }
}
