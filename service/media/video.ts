import { readFileSync } from 'node:fs'
import path from 'node:path'
import type { Media } from './ranges.ts'

/** Five seconds of two people who talk, in one cluster that begins with a key frame. */
const SEED = path.join(import.meta.dirname, 'meeting.webm')
const SEED_SECONDS = 5
const VIDEO_TRACK = 2

/** WebM is a tree of elements: an id, the content's length, the content. Ours always write the length in eight bytes. */
const HEADER = [0x1a, 0x45, 0xdf, 0xa3]
const SEGMENT = [0x18, 0x53, 0x80, 0x67]
const INFO = [0x15, 0x49, 0xa9, 0x66]
const TRACKS = [0x16, 0x54, 0xae, 0x6b]
const CUES = [0x1c, 0x53, 0xbb, 0x6b]
const CLUSTER = [0x1f, 0x43, 0xb6, 0x75]
const TIMECODE = 0xe7

function number(value: number, length: number): Buffer {
  const bytes = Buffer.alloc(length)
  bytes.writeUIntBE(value, Math.max(0, length - 6), Math.min(length, 6))
  return bytes
}
function element(id: number[], ...content: Uint8Array[]): Buffer {
  const bytes = Buffer.concat(content)
  return Buffer.concat([Buffer.from(id), Buffer.from([1]), number(bytes.length, 7), bytes])
}

/** The seed's first element with this id, which is long enough not to occur by chance. */
function find(file: Buffer, id: number[]): Buffer {
  const start = file.indexOf(Buffer.from(id))
  const content = start + id.length + 8
  return file.subarray(start, content + file.readUIntBE(content - 6, 6))
}

function readSeed() {
  const file = readFileSync(SEED)
  return {
    header: find(file, HEADER),
    tracks: find(file, TRACKS),
    // Without the cluster's own start and timecode.
    blocks: find(file, CLUSTER).subarray(CLUSTER.length + 8 + 6),
  }
}

let seed: ReturnType<typeof readSeed> | undefined

/** A video of this many seconds, which repeats the seed; only the parts that are asked for are ever put together. */
export function createVideo(seconds: number): Media {
  const { header, tracks, blocks } = (seed ??= readSeed())
  const count = Math.max(1, Math.ceil(seconds / SEED_SECONDS))
  const clusterAt = (index: number) =>
    element(CLUSTER, Buffer.from([TIMECODE, 0x84]), number(index * SEED_SECONDS * 1000, 4), blocks)
  const clusterSize = clusterAt(0).length

  const duration = Buffer.alloc(8)
  duration.writeDoubleBE(seconds * 1000)
  const info = element(
    INFO,
    element([0x2a, 0xd7, 0xb1], number(1_000_000, 4)),
    element([0x44, 0x89], duration),
    element([0x4d, 0x80], Buffer.from('Tavrin')),
    element([0x57, 0x41], Buffer.from('Tavrin')),
  )
  const cuesFor = (firstCluster: number) =>
    element(
      CUES,
      ...Array.from({ length: count }, (_, index) =>
        element(
          [0xbb],
          element([0xb3], number(index * SEED_SECONDS * 1000, 4)),
          element(
            [0xb7],
            element([0xf7], number(VIDEO_TRACK, 1)),
            element([0xf1], number(firstCluster + index * clusterSize, 8)),
          ),
        ),
      ),
    )
  // The table of places comes before what it points to, but is always as long.
  const cues = cuesFor(info.length + tracks.length + cuesFor(0).length)
  const length = info.length + tracks.length + cues.length + count * clusterSize
  const head = Buffer.concat([header, Buffer.from(SEGMENT), Buffer.from([1]), number(length, 7), info, tracks, cues])

  return {
    type: 'video/webm',
    size: head.length + count * clusterSize,
    read(from, to) {
      const first = Math.max(0, Math.floor((from - head.length) / clusterSize))
      const last = Math.min(count - 1, Math.floor((to - 1 - head.length) / clusterSize))
      const parts = Array.from({ length: Math.max(0, last - first + 1) }, (_, index) => clusterAt(first + index))
      const start = from < head.length ? 0 : head.length + first * clusterSize
      const bytes = Buffer.concat(from < head.length ? [head, ...parts] : parts)
      return new Uint8Array(bytes.subarray(from - start, to - start))
    },
  }
}
