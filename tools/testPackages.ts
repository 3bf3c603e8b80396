import { createHash } from 'node:crypto'
import { cpSync, existsSync, mkdirSync, mkdtempSync, readFileSync, readdirSync, renameSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'

const root = path.resolve(import.meta.dirname, '..')
const store = path.join(root, 'node_modules/.cache/test-packages')
const read = (...file: string[]) => readFileSync(path.join(root, ...file), 'utf8')

/** The installed packages that the pages import. */
function importedPackages(): string[] {
  const installed = Object.keys((JSON.parse(read('package.json')) as { dependencies: object }).dependencies)
  const names = new Set<string>()
  for (const folder of ['api', 'bridge', 'renderer', 'ui'])
    for (const file of readdirSync(path.join(root, folder), { recursive: true, encoding: 'utf8' }))
      if (/\.tsx?$/.test(file) && !/\.(test|kit)\./.test(file))
        for (const [, name] of read(folder, file).matchAll(/^(?!import type).*(?:from|import\(?) ?'([^']+)'/gm))
          if (!/\.(css|json)\b/.test(name!)) names.add(name!)
  return [...names].filter((name) => installed.some((known) => `${name}/`.startsWith(`${known}/`))).toSorted()
}

/** A run that was cut short, or that opened no page, has made only some of them, and the next would stumble over it. */
function isComplete(folder: string, packages: string[]): boolean {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
  const list = files.find((file) => path.basename(file) === '_metadata.json')
  if (!list) return false
  const { optimized } = JSON.parse(readFileSync(path.join(folder, list), 'utf8')) as { optimized: object }
  return packages.every((name) => name in optimized)
}

/**
 * A folder for what a test run makes of the installed packages. Each run has its own, since runs at the same time would
 * take them from under each other, but begins with what an earlier one has made.
 */
export function openTestPackages(): { cacheDir: string; packages: string[] } {
  const cacheDir = mkdtempSync(path.join(tmpdir(), 'tavrin-vitest-'))
  const packages = importedPackages()
  // Vite makes them anew in another folder, so a copied checkout keeps its own.
  const makers = [root, read('package-lock.json'), read('vitest.config.ts'), ...packages]
  const kept = path.join(store, createHash('sha1').update(makers.join('\0')).digest('hex'))
  const isFilled = existsSync(kept)
  if (isFilled) cpSync(kept, cacheDir, { recursive: true })
  process.on('exit', () => {
    if (!isFilled && !existsSync(kept) && isComplete(cacheDir, packages)) {
      try {
        mkdirSync(store, { recursive: true })
        const part = `${kept}.${process.pid}`
        cpSync(cacheDir, part, { recursive: true })
        renameSync(part, kept)
        // What other runs are just copying would be kept without the files that are removed here.
        const old = readdirSync(store).filter((name) => !name.includes('.') && name !== path.basename(kept))
        for (const name of old) rmSync(path.join(store, name), { recursive: true, force: true })
      } catch {
        // Another run keeps its own at the same time.
      }
    }
    rmSync(cacheDir, { recursive: true, force: true })
  })
  return { cacheDir, packages }
}
