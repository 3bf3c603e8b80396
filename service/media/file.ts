/*
 * Presents a header and a stored file as one run of bytes, opening the file anew for each read.
 */
import { closeSync, openSync, readSync, statSync } from 'node:fs'
import type { Media } from './ranges.ts'

/** A stored file, with something before it that it was stored without. */
export function openMediaFile(file: string, type: string, headerOf = (_size: number) => new Uint8Array()): Media {
  const stored = statSync(file).size
  const header = headerOf(stored)
  return {
    type,
    size: header.length + stored,
    // With a header of 44 bytes, reading 40 to 100 takes 4 bytes from the header and 56 from the
    // start of the file; from 100 on, the file is read at 56.
    read(from, to) {
      const bytes = new Uint8Array(to - from)
      const before = header.subarray(from, to)
      bytes.set(before)
      const descriptor = openSync(file, 'r')
      readSync(descriptor, bytes, before.length, bytes.length - before.length, Math.max(0, from - header.length))
      closeSync(descriptor)
      return bytes
    },
  }
}
