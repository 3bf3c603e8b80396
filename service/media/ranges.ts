import type { Context } from 'hono'

/** A file whose bytes are made, or read, only when someone asks for them. */
export interface Media {
  type: string
  size: number
  /** The bytes from one place up to, but without, another. */
  read(from: number, to: number): Uint8Array<ArrayBuffer>
}

/**
 * Players ask for everything up to the end and then stop reading, which would hold up all else on the same connection.
 * They ask for the rest themselves.
 */
const MOST_AT_ONCE = 2 ** 20

export function answerRange(c: Context, { type, size, read }: Media): Response {
  const [, first = '', last = ''] = /^bytes=(\d*)-(\d*)$/.exec(c.req.header('range') ?? 'bytes=0-') ?? []
  const from = first ? Number(first) : last ? Math.max(0, size - Number(last)) : NaN
  const end = first && last ? Math.min(Number(last) + 1, size) : size
  if (!(from < end)) return new Response(null, { status: 416, headers: { 'Content-Range': `bytes */${size}` } })
  const to = Math.min(end, from + MOST_AT_ONCE)
  return new Response(read(from, to), {
    status: 206,
    headers: {
      'Content-Type': type,
      'Content-Length': String(to - from),
      'Content-Range': `bytes ${from}-${to - 1}/${size}`,
      'Accept-Ranges': 'bytes',
    },
  })
}
