import path from 'node:path'
import type { AudioApp } from '../types.ts'
import { run, type AudioUse, type SystemApps } from './systemApps.ts'

/** By their full paths: Windows would look for a command in the current folder first. */
const COMMANDS = path.win32.join(process.env.SystemRoot ?? 'C:\\Windows', 'System32')
const REGISTRY = path.win32.join(COMMANDS, 'reg.exe')
const SHELL = path.win32.join(COMMANDS, 'WindowsPowerShell\\v1.0\\powershell.exe')

const MICROPHONE_USERS =
  'HKCU\\Software\\Microsoft\\Windows\\CurrentVersion\\CapabilityAccessManager\\ConsentStore\\microphone'
/** Programs with a window. Starting it takes a good part of a second, so it is asked only when something has changed. */
const LIST_PROCESSES =
  'Get-Process | Where-Object MainWindowTitle | Select-Object Id, ProcessName, Description |' +
  ' ForEach-Object { ConvertTo-Json -Compress $_ }'

interface Process {
  Id: number
  ProcessName: string
  Description: string | null
}

/** Windows notes for each program when it last let go of the microphone: never, while it holds it. */
export function parseMicrophoneUsers(text: string): AudioUse[] {
  const inUse = /\\microphone\\(?:NonPackaged\\)?(\S.*?)\s+LastUsedTimeStop\s+REG_QWORD\s+0x0\s/g
  // `C:#Program Files#Zoom#bin#Zoom.exe`, or `MSTeams_8wekyb3d8bbwe` for one from the store.
  const name = (program: string) => program.replace(/^.*#/, '').replace(/(?:\.exe|_[^_]+)$/i, '')
  return [...text.matchAll(inUse)].map(([, program = '']) => ({ by: name(program), microphone: true, playing: false }))
}

export function parseProcesses(text: string, uses: AudioUse[]): AudioApp[] {
  const key = (name: string) => name.toLowerCase().replace(/[^a-z0-9]/g, '')
  const lines = text.split('\n').filter((line) => line.trim())
  return lines
    .map((line) => JSON.parse(line) as Process)
    .filter(({ Id }) => Id !== process.pid)
    .map(({ Id, ProcessName, Description }) => ({
      pid: Id,
      name: Description?.trim() || ProcessName,
      isUsingMic: uses.some(({ by }) => key(by) === key(ProcessName)),
      // Windows tells nobody without native code.
      isPlayingAudio: false,
    }))
}

export const windowsApps: SystemApps = {
  readUses: async () =>
    parseMicrophoneUsers(await run(REGISTRY, 'query', MICROPHONE_USERS, '/s', '/v', 'LastUsedTimeStop')),
  listApps: async (uses) =>
    parseProcesses(await run(SHELL, '-NoProfile', '-NonInteractive', '-Command', LIST_PROCESSES), uses),
}
