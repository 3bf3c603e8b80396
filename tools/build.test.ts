/*
 * Runs a real Vite build in a process of its own, into a temporary folder that is removed
 * afterwards, and checks the files and the last line of output.
 */
import { execFile } from 'node:child_process'
import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { promisify } from 'node:util'
import { expect, onTestFinished, test } from 'vitest'

test('a build without settings is one for Electron, and says which service it trusts', async () => {
  const folder = await mkdtemp(path.join(tmpdir(), 'tavrin-build-'))
  onTestFinished(() => rm(folder, { recursive: true }))
  // The child gets these variables and no others from the shell, since a setting made there would
  // turn this into a build with settings.
  const { PATH, HOME } = process.env
  // The pages take longest, and are the same in every build.
  const env = { PATH, HOME, TAVRIN_BUILD: folder, TAVRIN_SERVED_PAGES: 'true' }
  const vite = path.resolve('node_modules/vite/bin/vite.js')
  const { stdout } = await promisify(execFile)(process.execPath, [vite, 'build'], { env })

  expect(await readdir(path.join(folder, 'host'))).not.toContain('start.js')
  expect(await readFile(path.join(folder, 'host/main.js'), 'utf8')).toMatch(/from ?['"]electron['"]/)
  const lastLine = stdout.trimEnd().split('\n').at(-1)
  expect(lastLine).toContain('https://localhost:47443')
  expect(lastLine).toContain('TAVRIN_API_URL')
})
