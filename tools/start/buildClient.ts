import { spawn } from 'node:child_process'
import { text } from 'node:stream/consumers'
import path from 'node:path'
import { buildFolder } from '../buildFolder.ts'

const root = path.resolve(import.meta.dirname, '../..')

interface BuildOptions {
  folder?: string
  /** Else for its stand-in. */
  forElectron?: boolean
  /** Whether a development server serves the pages: they aren't built then. */
  servedPages?: boolean
}

/** Quiet unless it fails. */
export async function buildClient({
  folder = buildFolder,
  forElectron = false,
  servedPages = false,
}: BuildOptions = {}): Promise<void> {
  const vite = spawn(process.execPath, [path.join(root, 'node_modules/vite/bin/vite.js'), 'build'], {
    cwd: root,
    stdio: ['ignore', 'pipe', 'pipe'],
    // A test run names its own environment, and the pages would be built for development.
    env: {
      ...process.env,
      NODE_ENV: 'production',
      TAVRIN_BUILD: folder,
      TAVRIN_DESKTOP: forElectron ? 'electron' : 'stand-in',
      TAVRIN_SERVED_PAGES: String(servedPages),
    },
  })
  const [output, errors, code] = await Promise.all([
    text(vite.stdout),
    text(vite.stderr),
    new Promise((resolve) => vite.once('exit', resolve)),
  ])
  if (code !== 0) throw new Error(`The client could not be built.\n${output}${errors}`)
}
