import { mkdirSync, writeFileSync } from 'node:fs'
import path from 'node:path'
import type { Page } from 'playwright-core'

/** Each source of sound is a tone of its own, by which it is found in a recording. */
export const MICROPHONE_HZ = 1000

const RATE = 48_000

/** Has the client's browser hear a tone in the microphone, and the page titled “Tone” as the system's sound. */
export function fakeSound(folder: string): string[] {
  mkdirSync(folder, { recursive: true })
  const file = path.join(folder, 'microphone.wav')
  writeFileSync(file, toneFile(MICROPHONE_HZ, 30))
  return [
    '--use-fake-device-for-media-stream',
    `--use-file-for-fake-audio-capture=${file}`,
    '--auto-select-tab-capture-source-by-title=Tone',
    '--autoplay-policy=no-user-gesture-required',
  ]
}

function toneFile(hz: number, seconds: number): Buffer {
  const samples = RATE * seconds
  const file = Buffer.alloc(44 + samples * 2)
  file.write('RIFF')
  file.writeUInt32LE(file.length - 8, 4)
  file.write('WAVEfmt ', 8)
  // One channel of 16-bit samples.
  file.writeUInt32LE(16, 16)
  file.writeUInt32LE(0x0001_0001, 20)
  file.writeUInt32LE(RATE, 24)
  file.writeUInt32LE(RATE * 2, 28)
  file.writeUInt32LE(0x0010_0002, 32)
  file.write('data', 36)
  file.writeUInt32LE(samples * 2, 40)
  for (let at = 0; at < samples; at += 1) {
    file.writeInt16LE(Math.round(6000 * Math.sin((2 * Math.PI * hz * at) / RATE)), 44 + at * 2)
  }
  return file
}

/** As if the user gave or took back the permission; what is taken back ends at once. */
export async function allowMicrophone(page: Page, allowed: boolean): Promise<void> {
  const devTools = await page.context().newCDPSession(page)
  await devTools.send('Browser.setPermission', {
    permission: { name: 'microphone' },
    setting: allowed ? 'granted' : 'denied',
    origin: 'https://capture.invalid',
  })
}

/** Opens a page that plays a tone for as long as it is open. */
export async function playTone(beside: Page, hz: number): Promise<Page> {
  const page = await beside.context().newPage()
  const script = `const context = new AudioContext({ latencyHint: 0.2 })
    const tone = new OscillatorNode(context, { frequency: ${hz} })
    tone.connect(new GainNode(context, { gain: 0.2 })).connect(context.destination)
    tone.start()`
  await page.goto(`data:text/html,${encodeURIComponent(`<title>Tone</title><script>${script}</script>`)}`)
  return page
}

/** How loud a tone is in each tenth of a second of recorded audio, 1 being full scale. */
export function hearTone(audio: Buffer, hz: number): number[] {
  const window = 2400
  return Array.from({ length: Math.floor(audio.length / 2 / window) }, (_, index) => {
    let [real, imaginary] = [0, 0]
    for (let at = 0; at < window; at += 1) {
      const angle = (2 * Math.PI * hz * at) / 24_000
      const sample = audio.readInt16LE((index * window + at) * 2) / 32_768
      real += sample * Math.cos(angle)
      imaginary += sample * Math.sin(angle)
    }
    return (2 * Math.hypot(real, imaginary)) / window
  })
}
