import { homedir, tmpdir } from 'node:os'
import path from 'node:path'
import type Electron from 'electron'
import { options } from './options.ts'

type Name = Parameters<Electron.App['getPath']>[0]

const home = homedir()
const { userData } = options

/** Where each kind of file belongs. What is asked for and isn't here is a gap of the runtime, so it fails. */
const paths = new Map<Name, string>([
  ['home', home],
  ['userData', userData],
  ['sessionData', userData],
  ['appData', path.dirname(userData)],
  ['logs', path.join(userData, 'logs')],
  ['crashDumps', path.join(userData, 'Crashpad')],
  ['downloads', options.test ? path.join(userData, 'Downloads') : path.join(home, 'Downloads')],
  ['documents', options.test ? path.join(userData, 'Documents') : path.join(home, 'Documents')],
  ['temp', tmpdir()],
  ['exe', process.execPath],
])

export function getPath(name: Name): string {
  const found = paths.get(name)
  if (!found) throw new Error(`Failed to get '${name}' path`)
  return found
}

export const setPath = (name: Name, place: string): void => void paths.set(name, place)
