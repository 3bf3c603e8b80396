import { createHash } from 'node:crypto'
import { cpSync, existsSync, readFileSync, readdirSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import path from 'node:path'
import type { InlineConfig } from 'vite'
import packageFile from '../../package.json' with { type: 'json' }

const root = path.resolve(import.meta.dirname, '../..')
const SOURCES = ['api', 'bridge', 'renderer', 'ui']
const IMPORT = /\b(?:from|import(\s+type\b[^'"]*from)?\s*\(?)\s*'([^'.~][^']*)'/g
/** Imported by the plugins, in the sources' name. */
const ADDED = ['react/jsx-dev-runtime', '@lingui/react', '@lingui/core']
/** These never reach a page as they stand in the source, or need no bundling. */
const OTHERS = /\/macro$|\.(css|json)$|\?|^@sentry\/electron/
const ICONS = '@phosphor-icons/react/'

/** Everything that the pages may import of the packages, lazily loaded screens included. */
function findImports(): string[] {
  const found = new Set(ADDED)
  for (const folder of SOURCES) {
    for (const name of readdirSync(path.join(root, folder), { recursive: true, encoding: 'utf8' })) {
      if (!/\.tsx?$/.test(name) || /test/i.test(name)) continue
      const source = readFileSync(path.join(root, folder, name), 'utf8')
      for (const [, type, specifier = ''] of source.matchAll(IMPORT)) if (!type) found.add(specifier)
    }
  }
  const packages = Object.keys(packageFile.dependencies)
  return [...found]
    .filter((file) => packages.some((name) => file === name || file.startsWith(`${name}/`)) && !OTHERS.test(file))
    .toSorted()
}

interface PackageBundles {
  config: InlineConfig
  /** Leaves what this run has bundled for the next ones, none of which writes to it. */
  keep(): void
}

/** Bundling the packages takes the longest of a start, so runs share the result. */
export function bundlePackages(ownFolder: string): PackageBundles {
  const imports = findImports()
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
    },
  }
}
