import { constants } from 'node:fs'
import { open, rm, type FileHandle } from 'node:fs/promises'
import { Writable } from 'node:stream'
import { finished } from 'node:stream/promises'

const BLOCK_BYTES = 1_048_576

/**
 * A recording's audio on disk: written at its end, read anywhere. Beside a stream's own events it emits `appended` when
 * a chunk is on disk.
 */
export class SpoolAudioFile extends Writable {
  readonly #path: string
  readonly #file: FileHandle
  #length: number
  /** What was read last. */
  #block = { start: 0, bytes: Buffer.alloc(0) }
  #sealed: Promise<number> | undefined
  #closed: Promise<void> | undefined

  private constructor(path: string, file: FileHandle, length: number) {
    super()
    this.#path = path
    this.#file = file
    this.#length = length
  }

  /** Fails when the file exists. */
  static async create(path: string): Promise<SpoolAudioFile> {
    const file = await open(path, constants.O_RDWR | constants.O_CREAT | constants.O_EXCL)
    return new SpoolAudioFile(path, file, 0)
  }

  /** For reading alone: it takes no more audio. */
  static async restore(path: string, frameBytes: number): Promise<SpoolAudioFile> {
    const audio = await SpoolAudioFile.#openWhole(path, constants.O_RDWR, frameBytes)
    audio.end()
    return audio
  }

  /** New audio goes behind what the file holds. */
  static reopen(path: string, frameBytes: number): Promise<SpoolAudioFile> {
    return SpoolAudioFile.#openWhole(path, constants.O_RDWR | constants.O_CREAT, frameBytes)
  }

  /** Cuts off the half frame that a killed process may have left. */
  static async #openWhole(path: string, flags: number, frameBytes: number): Promise<SpoolAudioFile> {
    const file = await open(path, flags)
    try {
      const { size } = await file.stat()
      const length = size - (size % frameBytes)
      if (length < size) await file.truncate(length)
      return new SpoolAudioFile(path, file, length)
    } catch (error) {
      await file.close()
      throw error
    }
  }

  /** Bytes that are on disk. */
  get length(): number {
    return this.#length
  }

  override _write(chunk: Buffer, _encoding: BufferEncoding, done: (error?: Error) => void): void {
    this.#append(chunk).then(() => done(), done)
  }

  async #append(chunk: Buffer): Promise<void> {
    let written = 0
    while (written < chunk.length) {
      const { bytesWritten } = await this.#file.write(chunk, written, chunk.length - written, this.#length + written)
      written += bytesWritten
    }
    this.#length += chunk.length
    this.emit('appended')
  }

  /** Looks at the disk once for many chunks. Gives fewer bytes at the end of what it has read. */
  async read(offset: number, max: number): Promise<Uint8Array> {
    if (offset < this.#block.start || offset >= this.#block.start + this.#block.bytes.length) {
      const size = Math.min(BLOCK_BYTES, this.#length - offset)
      const { buffer, bytesRead } = await this.#file.read(Buffer.allocUnsafeSlow(size), 0, size, offset)
      this.#block = { start: offset, bytes: buffer.subarray(0, bytesRead) }
    }
    const { start, bytes } = this.#block
    return bytes.subarray(offset - start, offset - start + max)
  }

  /** Takes no more audio, and gives the final length once all of it is on disk. */
  seal(): Promise<number> {
    this.#sealed ??= this.#seal()
    return this.#sealed
  }

  async #seal(): Promise<number> {
    this.end()
    await finished(this)
    return this.#length
  }

  close(): Promise<void> {
    // A write that failed has been reported, and is no reason to keep the file open.
    this.#closed ??= this.seal()
      .catch(() => {})
      .then(() => this.#file.close())
    return this.#closed
  }

  async remove(): Promise<void> {
    await this.close()
    await rm(this.#path)
  }
}
