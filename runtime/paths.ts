import { homedir } from 'node:os'
import path from 'node:path'
import type Electron from 'electron'
import { options } from './options.ts'

type Name = Parameters<Electron.App['getPath']>[0]

const { userData, test } = options

/** Where each kind of file belongs. What is asked for and isn't here is a gap of the runtime, so it fails. */
const paths: Partial<Record<Name, string>> = {
  userData,
  logs: path.join(userData, 'logs'),
  crashDumps: path.join(userData, 'Crashpad'),
  downloads: path.join(test ? userData : homedir(), 'Downloads'),
  exe: process.execPath,
}

export function getPath(name: Name): string {
  const found = paths[name]
  if (!found) throw new Error(`Failed to get '${name}' path`)
  return found
}
