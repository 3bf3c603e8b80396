/*
 * Loads `openLocalPages.cjs` in plain Node with a fake `electron` module, and checks which
 * addresses reach the original `openExternal` and which the configured command. The hook reads its
 * variable and `shell` while loading, so both are prepared before it is required.
 */
import { existsSync } from 'node:fs'
import { mkdtemp, readFile, rm } from 'node:fs/promises'
import { createRequire, Module } from 'node:module'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'

const require = createRequire(import.meta.url)

test('on Electron the local service’s pages open in a browser of their own, and all else in the user’s', async () => {
  const folder = await mkdtemp(path.join(tmpdir(), 'tavrin-browser-'))
  onTestFinished(() => rm(folder, { recursive: true }))
  const opened = path.join(folder, 'opened')
  // Node plays the browser: the hook appends the address, which `-e` code sees as
  // `process.argv[2]`.
  const args = ['-e', 'require("fs").writeFileSync(process.argv[1], process.argv[2])', opened]
  vi.stubEnv('TAVRIN_LOCAL_BROWSER', JSON.stringify({ command: process.execPath, args, port: 47443 }))

  const openExternal = vi.fn(async (_url: string) => {})
  const electron = Object.assign(new Module('electron'), { exports: { shell: { openExternal } }, loaded: true })
  require.cache[require.resolve('electron')] = electron
  require('./openLocalPages.cjs')

  const { shell } = electron.exports as { shell: { openExternal(url: string): Promise<void> } }
  // Each fails one condition: the port is missing, the host merely begins with `localhost`, the
  // protocol differs.
  const others = ['https://localhost/', 'https://localhost.example:47443/', 'mailto:linh@senna.example']
  for (const url of others) await shell.openExternal(url)
  expect(openExternal.mock.calls.map(([url]) => url)).toEqual(others)

  await shell.openExternal('https://me.localhost:47443/open-app')
  await vi.waitUntil(() => existsSync(opened), { timeout: 10_000 })
  // The file can exist before its text is written.
  await expect.poll(() => readFile(opened, 'utf8')).toBe('https://me.localhost:47443/open-app')
  expect(openExternal).toHaveBeenCalledTimes(others.length)
})
