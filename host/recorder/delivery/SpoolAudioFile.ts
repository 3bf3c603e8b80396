import { constants } from 'node:fs'
import { open, rm, type FileHandle } from 'node:fs/promises'
import { Writable } from 'node:stream'
import { finished } from 'node:stream/promises'

const BLOCK_BYTES = 524_288

/** A part of the file, which never changes once it is written. */
interface Block {
  start: number
  end: number
  bytes: Promise<Uint8Array>
}

/**
 * A recording's audio on disk: written at its end, read anywhere. Beside a stream's own events it emits `appended` when
 * a chunk is on disk.
 */
export class SpoolAudioFile extends Writable {
  readonly #path: string
  readonly #file: FileHandle
  #length: number
  #block: Block | undefined
  #nextBlock: Block | undefined
  /** A running capture is sent on at once, without a way through the disk. */
  #lastChunk: Block | undefined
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
    const start = this.#length
    this.#length += chunk.length
    this.#lastChunk = { start, end: this.#length, bytes: Promise.resolve(chunk) }
    this.emit('appended')
  }

  /** Reads ahead, so that a backlog leaves as fast as the network takes it. Gives fewer bytes at the end of a block. */
  async read(offset: number, max: number): Promise<Uint8Array> {
    const blocks = [this.#block, this.#nextBlock, this.#lastChunk]
    const block = blocks.find((known) => known && offset >= known.start && offset < known.end) ?? this.#load(offset)
    if (block !== this.#block) {
      this.#block = block
      this.#nextBlock = block.end < this.#length ? this.#load(block.end) : undefined
    }
    try {
      const bytes = await block.bytes
      return bytes.subarray(offset - block.start, offset - block.start + max)
    } catch (error) {
      // The next time it is read anew.
      this.#block = this.#nextBlock = undefined
      throw error
    }
  }

  #load(start: number): Block {
    const end = Math.min(this.#length, start + BLOCK_BYTES)
    const read = this.#file.read(Buffer.allocUnsafeSlow(end - start), 0, end - start, start)
    const bytes = read.then(({ buffer, bytesRead }) => buffer.subarray(0, bytesRead))
    // Whoever asks for them hears of the failure.
    bytes.catch(() => {})
    return { start, end, bytes }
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
