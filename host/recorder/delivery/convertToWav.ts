import { createReadStream, createWriteStream } from 'node:fs'
import { rm, stat } from 'node:fs/promises'
import { pipeline } from 'node:stream/promises'
import { FRAME_BYTES, SAMPLE_RATE } from '../audioFormat.ts'

const HEADER_BYTES = 44

/** Puts a file that any player opens in the place of captured audio, which stays when there is no room for both. */
export async function convertToWav(captured: string, wav: string): Promise<void> {
  const { size } = await stat(captured)
  try {
    const file = createWriteStream(wav, { flush: true })
    file.write(wavHeader(size))
    await pipeline(createReadStream(captured), file)
  } catch (error) {
    await rm(wav, { force: true })
    throw error
  }
  await rm(captured)
}

/** For one channel of whole numbers. */
function wavHeader(audioBytes: number): Buffer {
  const header = Buffer.alloc(HEADER_BYTES)
  header.write('RIFF')
  header.writeUInt32LE(HEADER_BYTES - 8 + audioBytes, 4)
  header.write('WAVEfmt ', 8)
  header.writeUInt32LE(16, 16)
  header.writeUInt16LE(1, 20)
  header.writeUInt16LE(1, 22)
  header.writeUInt32LE(SAMPLE_RATE, 24)
  header.writeUInt32LE(SAMPLE_RATE * FRAME_BYTES, 28)
  header.writeUInt16LE(FRAME_BYTES, 32)
  header.writeUInt16LE(FRAME_BYTES * 8, 34)
  header.write('data', 36)
  header.writeUInt32LE(audioBytes, 40)
  return header
}
