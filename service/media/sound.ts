import type { RecordingRow } from '../data.ts'
import type { Media } from './ranges.ts'

interface Format {
  rate: number
  bytesPerSample: 1 | 2
}

const HEADER_SIZE = 44

/** What stands before the samples of a WAV file with one channel. */
export function wavHeader({ rate, bytesPerSample }: Format, size: number): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(HEADER_SIZE)
  const view = new DataView(bytes.buffer)
  const write = (place: number, text: string) => bytes.set(new TextEncoder().encode(text), place)
  write(0, 'RIFF')
  view.setUint32(4, HEADER_SIZE - 8 + size, true)
  write(8, 'WAVEfmt ')
  view.setUint32(16, 16, true)
  view.setUint16(20, 1, true)
  view.setUint16(22, 1, true)
  view.setUint32(24, rate, true)
  view.setUint32(28, rate * bytesPerSample, true)
  view.setUint16(32, bytesPerSample, true)
  view.setUint16(34, 8 * bytesPerSample, true)
  write(36, 'data')
  view.setUint32(40, size, true)
  return bytes
}

/** One byte a sample, so that a place in the file is a moment. */
const MADE_UP: Format = { rate: 8000, bytesPerSample: 1 }
const SILENCE = 128

/** Gives the sample at a place: a hum in the rhythm of speech, with a pitch for each speaker, while someone speaks. */
function voiceOf({ transcript, speakers }: RecordingRow): (sample: number) => number {
  const { captions } = transcript
  const pitches = new Map(speakers.map(({ id }, index) => [id, 110 + 35 * (index % 6)]))
  let last = 0
  return (sample) => {
    const time = sample / MADE_UP.rate
    if (time < (captions[last]?.start ?? 0)) last = 0
    while (last + 1 < captions.length && captions[last + 1]!.start <= time) last++
    const caption = captions[last]
    if (!caption || time < caption.start || time > caption.end) return SILENCE
    const phase = 2 * Math.PI * (pitches.get(caption.speaker_id ?? '') ?? 130) * time
    const syllable = Math.abs(Math.sin(Math.PI * 3.5 * time))
    return SILENCE + 24 * syllable * (Math.sin(phase) + 0.5 * Math.sin(3 * phase) + 0.25 * Math.sin(5 * phase))
  }
}

/** A sound as long as the recording, made up as it is read. */
export function createSound(recording: RecordingRow): Media {
  const samples = Math.ceil(recording.duration ?? 0) * MADE_UP.rate
  const header = wavHeader(MADE_UP, samples)
  return {
    type: 'audio/wav',
    size: HEADER_SIZE + samples,
    read(from, to) {
      const sampleAt = voiceOf(recording)
      return Uint8Array.from({ length: to - from }, (_, index) =>
        from + index < HEADER_SIZE ? header[from + index]! : sampleAt(from + index - HEADER_SIZE),
      )
    },
  }
}
