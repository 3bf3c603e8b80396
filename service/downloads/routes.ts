/*
 * Serves a recording's video, audio, transcript and summary as files to save. Each handler first
 * calls `findRecording`, which checks the cookie, the user's access and the workspace, and passes
 * on either the row or a finished refusal. Media go out as stored, while texts are made into
 * sections and then into a PDF or a page for Word. Both ways end in `sendFile`, which sets the
 * type and the name.
 */
import { Hono, type Context } from 'hono'
import { getCookie } from 'hono/cookie'
import { BROWSER_COOKIE } from '../auth/routes.ts'
import type { RecordingRow, ServiceData } from '../data.ts'
import type { MediaOf } from '../media/routes.ts'
import { canSee } from '../views/access.ts'
import { viewTranscript } from '../views/recordings.ts'
import { byId, type SignIn } from '../views/viewer.ts'
import { createPdf, type Section } from './pdf.ts'

interface DownloadOptions {
  data: ServiceData
  mediaOf: MediaOf
  findSignIn(authorization: string | undefined): SignIn | undefined
}

/** Links that open in the browser, where the user is signed in by a cookie. */
export function downloadRoutes({ data, mediaOf, findSignIn }: DownloadOptions): Hono {
  // Callers must test for a `Response` and return it before they use the row.
  function findRecording(c: Context): RecordingRow | Response {
    const signIn = findSignIn(`Bearer ${getCookie(c, BROWSER_COOKIE)}`)
    if (!signIn) return c.text('Sign in to Tavrin in this browser to download this.', 401)
    // An unknown id, a recording the user may not see and one of another workspace get the same
    // 404, so the answer doesn't tell them apart.
    const recording = byId(data.recordings, c.req.param('id') ?? null)
    const viewer = { data, user: signIn.user, origin: '' }
    const isVisible = recording !== undefined && canSee(viewer, recording)
    return isVisible && recording.workspace_id === c.req.param('workspace')
      ? recording
      : c.text('There is no such recording.', 404)
  }

  const offer = (kind: 'audio' | 'video') => (c: Context) => {
    const recording = findRecording(c)
    if (recording instanceof Response) return recording
    const { type, size, read } = mediaOf(recording, kind)
    // The ending is the second half of the media type: `audio/wav` gives `.wav`.
    return sendFile(c, read(0, size), type, `${recording.title}.${type.split('/')[1]}`)
  }
  // Takes the function that picks the sections, so transcript and summary share the lookup and
  // both formats. Without `format=pdf` the answer is the Word page.
  const offerText = (sectionsOf: (recording: RecordingRow) => Section[]) => (c: Context) => {
    const recording = findRecording(c)
    if (recording instanceof Response) return recording
    const { title } = recording
    const sections = sectionsOf(recording)
    return c.req.query('format') === 'pdf'
      ? sendFile(c, createPdf(title, sections), 'application/pdf', `${title}.pdf`)
      : sendFile(c, createWordPage(title, sections), 'application/msword', `${title}.doc`)
  }

  // `findRecording` reads the parameters by the names `workspace` and `id`, so a path has to use
  // both.
  const recordings = '/api/workspaces/:workspace/recordings/:id'
  return new Hono()
    .get(`${recordings}/video/download`, offer('video'))
    .get(`${recordings}/audio/download`, offer('audio'))
    .get(`${recordings}/transcript/download`, offerText(transcriptSections))
    .get(
      '/api/workspaces/:workspace/entities/:id/summary/download',
      offerText(({ summary }) => summary.map(({ title, content }) => ({ title, text: content }))),
    )
}

/**
 * One section for each caption, headed by its speaker, even when the same person goes on speaking.
 */
const transcriptSections = (recording: RecordingRow): Section[] =>
  viewTranscript(recording).captions.map(({ speaker_name, text }) => ({ title: speaker_name, text }))

/**
 * The name is percent-encoded as UTF-8, since titles may hold letters that a header can't carry as
 * they are.
 */
const sendFile = (c: Context, body: Uint8Array<ArrayBuffer> | string, type: string, name: string) =>
  c.body(body, 200, {
    'Content-Type': type,
    'Content-Disposition': `attachment; filename*=UTF-8''${encodeURIComponent(name)}`,
  })

/**
 * The texts stand between tags, never in attributes, so these two signs are enough. Both are
 * replaced in one pass, or the `&` of a new `&lt;` would be replaced again. Line ends become
 * `<br>` only afterwards, so that those tags survive.
 */
const escape = (text: string) => text.replace(/[&<]/g, (sign) => (sign === '&' ? '&amp;' : '&lt;'))

/** Word opens pages like its own files. */
const createWordPage = (title: string, sections: Section[]): string =>
  `<html><head><meta charset="utf-8"><title>${escape(title)}</title></head><body><h1>${escape(title)}</h1>${sections
    .map((section) => `<h2>${escape(section.title)}</h2><p>${escape(section.text).replaceAll('\n', '<br>')}</p>`)
    .join('')}</body></html>`
