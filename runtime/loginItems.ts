import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import path from 'node:path'
import type Electron from 'electron'
import { options, systemFolder } from './options.ts'

/** Stands for the system's list of what it starts at login. */
const file = path.join(systemFolder, 'login-items.json')
const supported = options.platform === 'darwin' || options.platform === 'win32'

function read(): string[] {
  try {
    return JSON.parse(readFileSync(file, 'utf8')) as string[]
  } catch {
    return []
  }
}

/** An item is found again only by the same program and arguments. */
const nameOf = ({ path: program = process.execPath, args = [] }: Electron.LoginItemSettingsOptions) =>
  [program, ...args].join(' ')

export function getLoginItemSettings(item: Electron.LoginItemSettingsOptions = {}) {
  const openAtLogin = read().includes(nameOf(item))
  return { openAtLogin, executableWillLaunchAtLogin: openAtLogin } as Electron.LoginItemSettings
}

export function setLoginItemSettings({ openAtLogin = false, ...item }: Electron.Settings): void {
  // They are quoted here, so those that come quoted would reach the program with their quotes.
  if (item.args?.some((argument) => argument.includes('"'))) throw new TypeError('The arguments are quoted already')
  if (!supported) return
  const others = read().filter((name) => name !== nameOf(item))
  mkdirSync(systemFolder, { recursive: true })
  writeFileSync(file, JSON.stringify(openAtLogin ? [...others, nameOf(item)] : others))
}
