import { spawnSync } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import path from 'node:path'

const root = path.resolve(import.meta.dirname, '../..')
const packageFolder = path.join(root, 'node_modules/electron')
/** Goes with the packages, so a new installation tries anew. */
const failure = path.join(root, 'node_modules/.cache/electron-unreachable')
const FETCH_LIMIT = 60_000
const DAY = 86_400_000

function findElectron(): string | undefined {
  const pathFile = path.join(packageFolder, 'path.txt')
  const binary = existsSync(pathFile) && path.join(packageFolder, 'dist', readFileSync(pathFile, 'utf8'))
  return binary && existsSync(binary) ? binary : undefined
}

/** The line may have been cut, or the network another one. */
const hasFailedToday = () => existsSync(failure) && Date.now() - statSync(failure).mtimeMs < DAY

/** Electron's binary, fetched when that takes no longer than a minute. It needs a display, which a server lacks. */
export function electronBinary(hasDisplay: boolean): string | undefined {
  if (!hasDisplay) return undefined
  const installed = findElectron()
  if (installed || hasFailedToday()) return installed

  console.log("> Fetching Electron's binary")
  const { status, error, stderr } = spawnSync(process.execPath, [path.join(packageFolder, 'install.js')], {
    stdio: ['ignore', 'ignore', 'pipe'],
    encoding: 'utf8',
    timeout: FETCH_LIMIT,
  })
  if (status === 0) return findElectron()
  const reason = error ? 'it took longer than a minute' : stderr.trim().split('\n')[0]
  console.log(`> That failed: ${reason}. The client runs on the installed Chromium instead; tomorrow it is tried again`)
  mkdirSync(path.dirname(failure), { recursive: true })
  writeFileSync(failure, '')
  return undefined
}
