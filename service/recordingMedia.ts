/*
 * Serves a recording's sound as a WAV file that is computed while it is sent. The route checks the
 * address, finds the recording, derives the file's size from its duration and turns the Range
 * header into a first and last byte. A generator then yields the bytes chunk by chunk as the
 * response stream pulls them. A byte's value follows from its place alone, so a player can start
 * anywhere.
 */
import { Hono } from 'hono'
import type { RecordingRow, ServiceData } from './data.ts'
import type { SignedAddresses } from './signedAddresses.ts'
import { byId } from './views/viewer.ts'

/**
 * Samples a second, and so bytes a second: the sound at 10 seconds begins at byte 44 + 80,000 =
 * 80,044.
 */
const RATE = 8000
const HEADER_SIZE = 44
const CHUNK = 1 << 16

export const soundPath = ({ id }: Pick<RecordingRow, 'id'>) => `/recordings/${encodeURIComponent(id)}/sound.wav`

/** One byte a sample, so that a place in the file is a moment. */
function header(samples: number): Uint8Array {
  const bytes = new Uint8Array(HEADER_SIZE)
  const view = new DataView(bytes.buffer)
  const write = (place: number, text: string) => bytes.set(new TextEncoder().encode(text), place)
  write(0, 'RIFF')
  // RIFF counts what comes after its own first eight bytes. `true` asks for little-endian numbers,
  // as WAV needs.
  view.setUint32(4, HEADER_SIZE - 8 + samples, true)
  write(8, 'WAVEfmt ')
  view.setUint32(16, 16, true)
  view.setUint16(20, 1, true)
  view.setUint16(22, 1, true)
  view.setUint32(24, RATE, true)
  view.setUint32(28, RATE, true)
  view.setUint16(32, 1, true)
  view.setUint16(34, 8, true)
  write(36, 'data')
  view.setUint32(40, samples, true)
  return bytes
}

/** Gives the sample at a place: a hum in the rhythm of speech, with a pitch for each speaker, while someone speaks. */
function voiceOf({ transcript, speakers }: RecordingRow): (sample: number) => number {
  const { captions } = transcript
  // From 110 to 285 Hz in steps of 35; a seventh speaker shares the first one's pitch.
  const pitches = new Map(speakers.map(({ id }, index) => [id, 110 + 35 * (index % 6)]))
  // Kept between calls, so that reading forward doesn't search the captions anew for each sample.
  // A jump back starts over at the first. The captions must be in order of their start.
  let last = 0
  return (sample) => {
    const time = sample / RATE
    if (time < (captions[last]?.start ?? 0)) last = 0
    while (last + 1 < captions.length && captions[last + 1]!.start <= time) last++
    const caption = captions[last]
    // 128 is silence in unsigned eight-bit sound. It fills the gaps between captions and a
    // recording that has none.
    if (!caption || time < caption.start || time > caption.end) return 128
    const phase = 2 * Math.PI * (pitches.get(caption.speaker_id) ?? 130) * time
    const syllable = Math.abs(Math.sin(Math.PI * 3.5 * time))
    // The waves add up to at most 1.75, so the sample stays within 128 ± 42 and fits in a byte.
    return 128 + 40 * syllable * (Math.sin(phase) + 0.5 * Math.sin(3 * phase) + 0.25 * Math.sin(5 * phase)) * 0.6
  }
}

function* soundOf(recording: RecordingRow, size: number, from: number, to: number): Generator<Uint8Array<ArrayBuffer>> {
  const start = header(size - HEADER_SIZE)
  const sampleAt = voiceOf(recording)
  for (let place = from; place <= to; place += CHUNK) {
    // `to` is itself part of the range, hence the one more.
    const chunk = new Uint8Array(Math.min(CHUNK, to - place + 1))
    for (let index = 0; index < chunk.length; index++) {
      const at = place + index
      chunk[index] = at < HEADER_SIZE ? start[at]! : sampleAt(at - HEADER_SIZE)
    }
    yield chunk
  }
}

/** The part of the file that a player asks for; without a range all of it. */
function readRange(range: string | undefined, size: number): { from: number; to: number } | undefined {
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(range ?? '') ?? []
  // A missing header, or one of another form such as several ranges, gets the whole file.
  if (first === undefined) return { from: 0, to: size - 1 }
  // Without a first byte the number counts from the end: `bytes=-500` of 8,044 bytes gives 7,544
  // to 8,043.
  const from = first ? Number(first) : size - Number(last)
  const to = first && last ? Math.min(Number(last), size - 1) : size - 1
  return from >= 0 && from <= to ? { from, to } : undefined
}

/** The sound of recordings, made up as it is read. The address is its own permission: players can't send a token. */
export const recordingMediaRoutes = (data: ServiceData, addresses: SignedAddresses) =>
  new Hono().get('/recordings/:id/sound.wav', async (c) => {
    if (!(await addresses.allows(new URL(c.req.url)))) return c.text('This address isn’t valid any more.', 403)
    const recording = byId(data.recordings, c.req.param('id'))
    if (!recording) return c.notFound()
    // Part of a second counts as a whole one. Without a duration the file is just its 44-byte
    // header.
    const size = HEADER_SIZE + Math.ceil(recording.duration ?? 0) * RATE
    const range = readRange(c.req.header('range'), size)
    if (!range) return c.body(null, 416, { 'Content-Range': `bytes */${size}` })
    const { from, to } = range
    const chunks = soundOf(recording, size, from, to)
    const body = new ReadableStream<Uint8Array>({
      pull(controller) {
        const { done, value } = chunks.next()
        if (done) controller.close()
        else controller.enqueue(value)
      },
    })
    return new Response(body, {
      status: c.req.header('range') ? 206 : 200,
      headers: {
        'Content-Type': 'audio/wav',
        'Content-Length': String(to - from + 1),
        'Accept-Ranges': 'bytes',
        'Content-Range': `bytes ${from}-${to}/${size}`,
      },
    })
  })
