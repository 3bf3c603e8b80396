import { readdirSync, readFileSync } from 'node:fs'
import path from 'node:path'
import packageFile from '../../package.json' with { type: 'json' }

const root = path.resolve(import.meta.dirname, '../..')
const SOURCES = ['api', 'bridge', 'renderer', 'ui']
const IMPORT = /\b(?:from|import(\s+type\b[^'"]*from)?\s*\(?)\s*'([^'.~][^']*)'/g
/** Imported by the plugins, in the sources' name. */
const ADDED = ['react/jsx-dev-runtime', '@lingui/react', '@lingui/core']
/** These never reach a page as they stand in the source, or need no bundling. */
const OTHERS = /\/macro$|\.(css|json)$|\?|^@sentry\/electron/

/**
 * Everything that the pages may import of the packages, lazily loaded screens included. A development server bundles
 * it before the first page asks.
 */
export function findPagePackages(): string[] {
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
