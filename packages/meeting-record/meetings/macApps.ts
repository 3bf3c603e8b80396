import type { AudioApp } from '../types.ts'
import { run, type AudioUse, type SystemApps } from './systemApps.ts'

const PROCESS = /^ *(\d+) (.+)$/gm
/** The outermost bundle: a program's helpers lie inside its own. */
const BUNDLE = /^(?:.*\/)?Applications\/(?:[^/]+\/)?(?<name>[^/]+)\.app\/(?<inside>.+)/

/** The audio service keeps the computer awake for each process that uses a device, and says for which. */
export function parseAssertions(text: string): AudioUse[] {
  const uses = new Map<string, AudioUse>()
  for (const [, by = '', resources = ''] of text.matchAll(/Created for PID: (\d+)\.\s*Resources: (.*)/g)) {
    const known = uses.get(by)
    const microphone = resources.includes('audio-in') || known?.microphone === true
    const playing = resources.includes('audio-out') || known?.playing === true
    if (microphone || playing) uses.set(by, { by, microphone, playing })
  }
  return [...uses.values()]
}

export function parseProcesses(text: string, uses: AudioUse[]): AudioApp[] {
  const apps = new Map<string, AudioApp>()
  for (const [, pid = '', command = ''] of text.matchAll(PROCESS)) {
    // Safari's pages run in processes of the system.
    const isSafari = command.includes('/com.apple.WebKit.')
    const { name = isSafari ? 'Safari' : '', inside = '' } = BUNDLE.exec(command)?.groups ?? {}
    if (!name) continue
    const app = apps.get(name) ?? { pid: 0, name, isUsingMic: false, isPlayingAudio: false }
    apps.set(name, app)
    if (!app.pid && /^Contents\/MacOS\/[^/]+$/.test(inside)) app.pid = Number(pid)
    const use = uses.find(({ by }) => by === pid)
    app.isUsingMic ||= use?.microphone === true
    app.isPlayingAudio ||= use?.playing === true
  }
  return [...apps.values()].filter(({ pid }) => pid !== 0 && pid !== process.pid)
}

export const macApps: SystemApps = {
  readUses: async () => parseAssertions(await run('pmset', '-g', 'assertions')),
  listApps: async (uses) => parseProcesses(await run('ps', '-axo', 'pid=,comm='), uses),
}
