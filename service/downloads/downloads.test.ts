/*
 * Downloads files from a running service the way a browser does, with the session in a cookie
 * instead of a header. One helper fetches a path as a given user, or as nobody, and returns the
 * status, file name and text that the checks look at.
 */
import { expect, test } from 'vitest'
import { BROWSER_COOKIE } from '../auth/routes.ts'
import { startService } from '../index.ts'
import { trustingFetch } from '../testing.ts'

test('a browser that its user is signed in to downloads recordings, transcripts and summaries', async () => {
  const service = await startService()
  const download = async (path: string, user?: string) => {
    const headers = user ? { cookie: `${BROWSER_COOKIE}=${service.tokens.issueForBrowser(user)}` } : undefined
    const answer = await trustingFetch(service)(`${service.url}/api/workspaces/senna/${path}/download`, { headers })
    // The name follows the two quotes in `filename*=UTF-8''…` and is percent-encoded. An answer
    // without that header gives an empty name.
    const name = decodeURIComponent(answer.headers.get('content-disposition')?.split("''")[1] ?? '')
    return { status: answer.status, name, text: answer.status === 200 ? await answer.text() : '' }
  }
  const audio = await download('recordings/portal-kickoff/audio', 'linh')
  expect(audio).toMatchObject({ status: 200, name: 'Patient portal kick-off.wav' })
  // A WAV file begins with these four letters.
  expect(audio.text.slice(0, 4)).toBe('RIFF')
  // No user means no cookie, so the answer asks for a sign-in.
  expect((await download('recordings/portal-kickoff/audio')).status).toBe(401)
  // Linh shares this one with nobody.
  expect((await download('recordings/renewal/audio', 'bao')).status).toBe(404)
  expect((await download('recordings/training-call/transcript', 'linh')).text).toContain('Dễ hơn sổ tay của cô nhiều.')
  expect((await download('entities/portal-kickoff/summary', 'linh')).text).toContain('book, move and cancel')
  await service.close()
})
