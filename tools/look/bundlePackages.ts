import { createHash } from 'node:crypto'
import { cpSync, existsSync, readFileSync, readdirSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs'
import path from 'node:path'
import type { InlineConfig } from 'vite'
import { findPagePackages } from '../start/pagePackages.ts'

const root = path.resolve(import.meta.dirname, '../..')
/** Runs that have just begun may still read from the last ones. */
const KEPT = 4
const ICONS = '@phosphor-icons/react/'

interface PackageBundles {
  config: InlineConfig
  /** Leaves what this run has bundled for the next ones, none of which writes to it. */
  keep(): void
}

/** Bundling the packages takes the longest of a start, so runs share the result. */
export function bundlePackages(ownFolder: string): PackageBundles {
  const imports = findPagePackages()
  const lockFile = readFileSync(path.join(root, 'package-lock.json'), 'utf8')
  // A new icon also loads by itself.
  const deciding = imports.filter((file) => !file.startsWith(ICONS))
  const name = createHash('sha1').update(lockFile).update(deciding.join()).digest('hex')
  const all = path.join(root, 'node_modules/.cache/packages')
  const shared = path.join(all, name)
  const list = path.join(shared, 'include.json')
  const known = existsSync(list)
  const include = known ? (JSON.parse(readFileSync(list, 'utf8')) as string[]) : imports
  return {
    config: {
      cacheDir: known ? shared : ownFolder,
      optimizeDeps: {
        include,
        noDiscovery: true,
        holdUntilCrawlEnd: true,
      },
    },
    keep() {
      if (existsSync(shared) || !existsSync(path.join(ownFolder, 'deps/_metadata.json'))) return
      const part = `${shared}.${process.pid}`
      cpSync(ownFolder, part, { recursive: true, filter: (file) => !file.endsWith('.map') })
      writeFileSync(path.join(part, 'include.json'), JSON.stringify(include))
      // Another run may have been quicker.
      if (existsSync(shared)) rmSync(part, { recursive: true })
      else renameSync(part, shared)
      const bundles = readdirSync(all).map((entry) => path.join(all, entry))
      const byAge = bundles.toSorted((a, b) => statSync(b).mtimeMs - statSync(a).mtimeMs)
      for (const old of byAge.slice(KEPT)) rmSync(old, { recursive: true, force: true })
    },
  }
}
