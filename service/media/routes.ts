import { existsSync } from 'node:fs'
import { Hono } from 'hono'
import type { RecordingRow, ServiceData } from '../data.ts'
import type { SignedAddresses } from '../signedAddresses.ts'
import { byId } from '../views/viewer.ts'
import { openMediaFile } from './file.ts'
import { answerRange, type Media } from './ranges.ts'
import { createSound, wavHeader } from './sound.ts'
import { createVideo } from './video.ts'

interface StoredMedia {
  data: ServiceData
  /** Where what clients captured and uploaded is, if anything came. */
  capturedFile(recordingId: string): string
  uploadedFile(uploadId: string): string
}

export type MediaOf = (recording: RecordingRow, kind: string) => Media

/** What was captured or uploaded, and for the demo's own recordings something like it. */
export const findMedia =
  ({ data, capturedFile, uploadedFile }: StoredMedia): MediaOf =>
  (recording, kind) => {
    const upload = byId(data.uploads, recording.upload_id)
    if (upload && existsSync(uploadedFile(upload.id))) return openMediaFile(uploadedFile(upload.id), upload.mime_type)
    const captured = capturedFile(recording.id)
    if (existsSync(captured)) {
      return openMediaFile(captured, 'audio/wav', (size) => wavHeader({ rate: 24_000, bytesPerSample: 2 }, size))
    }
    return kind === 'video' ? createVideo(recording.duration ?? 0) : createSound(recording)
  }

interface MediaOptions {
  data: ServiceData
  addresses: SignedAddresses
  mediaOf: MediaOf
}

/** What a recording plays. The address is its own permission, since players can't send a token. */
export const mediaRoutes = ({ data, addresses, mediaOf }: MediaOptions) =>
  new Hono().get('/recordings/:id/:kind', async (c) => {
    if (!(await addresses.allows(new URL(c.req.url)))) return c.text('This address isn’t valid any more.', 403)
    const recording = byId(data.recordings, c.req.param('id'))
    return recording ? answerRange(c, mediaOf(recording, c.req.param('kind'))) : c.notFound()
  })
