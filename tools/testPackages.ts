import { createHash } from 'node:crypto'
import { cpSync, existsSync, mkdirSync, mkdtempSync, readFileSync, readdirSync, renameSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'

const root = path.resolve(import.meta.dirname, '..')
const store = path.join(root, 'node_modules/.cache/test-packages')
const FOLDERS = ['api', 'bridge', 'core', 'packages', 'renderer', 'service', 'ui']

/** Differs as soon as a page may import another package, or another version of one. */
function packageKey(): string {
  const imports = new Set<string>()
  for (const folder of FOLDERS.map((name) => path.join(root, name)).filter((name) => existsSync(name))) {
    for (const file of readdirSync(folder, { recursive: true, encoding: 'utf8' })) {
      if (!/\.tsx?$/.test(file)) continue
      const code = readFileSync(path.join(folder, file), 'utf8')
      for (const [, name] of code.matchAll(/(?:from|import\(?) ?'([^.~'][^']*)'/g)) imports.add(name!)
    }
  }
  const makers = ['package-lock.json', 'vitest.config.ts'].map((file) => readFileSync(path.join(root, file), 'utf8'))
  return createHash('sha1')
    .update([...makers, ...[...imports].toSorted()].join('\0'))
    .digest('hex')
}

const holdsPackages = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' }).some((file) => path.basename(file) === '_metadata.json')

/**
 * A folder for what a test run makes of the installed packages. Each run has its own, since runs at the same time would
 * take them from under each other, but begins with what an earlier one has made.
 */
export function openTestPackages(): { cacheDir: string; isFilled: boolean } {
  const cacheDir = mkdtempSync(path.join(tmpdir(), 'tavrin-vitest-'))
  const kept = path.join(store, packageKey())
  const isFilled = existsSync(kept)
  if (isFilled) cpSync(kept, cacheDir, { recursive: true })
  process.on('exit', () => {
    if (!isFilled && !existsSync(kept) && holdsPackages(cacheDir)) {
      rmSync(store, { recursive: true, force: true })
      mkdirSync(store, { recursive: true })
      const part = `${kept}.${process.pid}`
      cpSync(cacheDir, part, { recursive: true })
      renameSync(part, kept)
    }
    rmSync(cacheDir, { recursive: true, force: true })
  })
  return { cacheDir, isFilled }
}
