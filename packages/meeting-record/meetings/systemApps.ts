import { execFile } from 'node:child_process'
import { promisify } from 'node:util'
import type { AudioApp } from '../types.ts'

/** What a process does with the audio devices. `by` names it as its system does. */
export interface AudioUse {
  by: string
  microphone: boolean
  playing: boolean
}

/** How a system tells of its programs and their sound, by the commands that it brings. */
export interface SystemApps {
  /** Quick enough to be asked all day, and gives the same answer while nothing changes. */
  readUses(): Promise<AudioUse[]>
  listApps(uses: AudioUse[]): Promise<AudioApp[]>
}

const COMMAND_LIMIT_MS = 15_000

export async function run(command: string, ...args: string[]): Promise<string> {
  const { stdout } = await promisify(execFile)(command, args, { timeout: COMMAND_LIMIT_MS, windowsHide: true })
  return stdout
}
