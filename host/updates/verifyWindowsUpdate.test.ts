/*
 * Runs the verification in a temporary folder that serves as both the installation and the system
 * root. A shell script named `powershell.exe` compares the contents of the two programs, so the
 * text in a program file plays the part of its publisher.
 */
import { existsSync } from 'node:fs'
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { verifyWindowsUpdate } from './verifyWindowsUpdate.ts'

const { execPath } = process
let folder: string

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'update-'))
  const system = path.join(folder, 'System32/WindowsPowerShell/v1.0')
  await mkdir(system, { recursive: true })
  // Finds the same name in both programs, as Windows finds the same publisher.
  const script = '#!/bin/sh\n[ "$(cat "$TAVRIN_RUNNING_PROGRAM")" = "$(cat "$TAVRIN_NEW_PROGRAM")" ]\n'
  await writeFile(path.join(system, 'powershell.exe'), script, { mode: 0o755 })
  vi.stubEnv('SystemRoot', folder)
  // The folder of an update is derived from `execPath`, so the running program has to lie in the
  // temporary folder too.
  process.execPath = await install('1.0.0', 'Tavrin')
})
afterEach(async () => {
  process.execPath = execPath
  vi.unstubAllEnvs()
  await rm(folder, { recursive: true })
})

async function install(version: string, publisher: string): Promise<string> {
  const program = path.join(folder, `app-${version}`, 'Tavrin.exe')
  await mkdir(path.dirname(program))
  await writeFile(program, publisher)
  return program
}

test('a version by the same publisher stays, another one is taken away', async () => {
  const genuine = await install('1.1.0', 'Tavrin')
  await verifyWindowsUpdate('1.1.0')
  expect(existsSync(genuine)).toBe(true)

  const foreign = await install('1.2.0', 'Somebody')
  await expect(verifyWindowsUpdate('1.2.0')).rejects.toThrow('signature')
  expect(existsSync(path.dirname(foreign))).toBe(false)
  // The slashes are refused before a path is built. Joined in, `app-1/../../app-1.0.0` would climb
  // out of the installation's folder.
  await expect(verifyWindowsUpdate('1/../../app-1.0.0')).rejects.toThrow('no version')
  expect(existsSync(process.execPath)).toBe(true)
})
