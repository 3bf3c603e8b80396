/*
 * Tries the media of a running service from outside: a real browser plays and seeks made-up and
 * captured files, and plain requests check which addresses are let through. The tests share one
 * service and one page, so what a test changes in a row or writes to a file is still there for the
 * next.
 */
import { writeFileSync } from 'node:fs'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { chromium, type Browser, type Page } from 'playwright-core'
import { api } from '~/api/endpoints.ts'
import { findBrowser } from '~/runtime/findBrowser.ts'
import { startService, type Service } from '../index.ts'
import { clientOf, trustingFetch } from '../testing.ts'

let service: Service
let browser: Browser
let page: Page
beforeAll(async () => {
  service = await startService()
  // `playwright-core` brings no browser of its own, so an installed one has to be found.
  browser = await chromium.launch({ executablePath: findBrowser() })
  page = await browser.newPage({ ignoreHTTPSErrors: true })
  // Any page of the service will do: it puts the players on the service's origin instead of a
  // blank page.
  await page.goto(`${service.url}/.well-known/oauth-authorization-server`)
})
afterAll(async () => {
  // The browser goes first, so that its connections are gone when the service closes.
  await browser.close()
  await service.close()
})

async function addressesOf(recording_id: string) {
  const path = { workspace_id: 'senna', recording_id }
  const { data } = await api.fetchRecordingMediaUrls({ client: clientOf(service, 'linh'), path })
  return data!
}

/** Loads the address in a player, goes to these moments, and tells where it got and how long it all is. */
const play = (address: string, moments: number[]) =>
  page.evaluate(
    async ([url, stops]) => {
      // From here the code runs in the browser and sees nothing of this module, which is why
      // address and moments are passed in.
      const player = document.createElement('video')
      const meet = (event: string) =>
        new Promise((resolve, reject) => {
          player.addEventListener(event, resolve, { once: true })
          player.addEventListener('error', () => reject(new Error(player.error?.message)), { once: true })
        })
      // Media events arrive in a later task, so listening right after setting the source, or the
      // time below, isn't too late.
      player.src = url
      await meet('loadedmetadata')
      const reached = []
      for (const moment of stops) {
        player.currentTime = moment
        await meet('seeked')
        reached.push(Math.round(player.currentTime))
      }
      // Players may land a fraction off, hence the rounding. A width of 0 shows that there is only
      // sound.
      return { duration: Math.round(player.duration), width: player.videoWidth, reached }
    },
    [address, moments] as const,
  )

test('the browser plays and seeks the sound and the video of a long meeting', async () => {
  const recording = service.data.recordings.find(({ id }) => id === 'portal-kickoff')!
  // The made-up media takes its length from the row, so this has to come before anything is
  // played.
  recording.duration = 7200
  const { video_url, audio_url } = await addressesOf('portal-kickoff')
  // Far ahead, back to the start, then the middle: the player has to jump both ways.
  const moments = [7100, 3, 3600]
  expect(await play(video_url!, moments)).toEqual({ duration: 7200, width: 640, reached: moments })
  expect(await play(audio_url!, moments)).toEqual({ duration: 7200, width: 0, reached: moments })
})

test('what a client captured is what plays', async () => {
  // 24,000 samples of 2 bytes are 48,000 bytes a second, so this is 90 seconds of silence, stored
  // without a header as `findMedia` expects it.
  writeFileSync(service.streams.fileOf('standup'), Buffer.alloc(48_000 * 90))
  const { audio_url } = await addressesOf('standup')
  expect(await play(audio_url!, [80])).toMatchObject({ duration: 90, reached: [80] })
})

test('an address is good for one file and some hours', async () => {
  const { audio_url } = await addressesOf('standup')
  const statusOf = async (url: string) => (await trustingFetch(service)(url)).status
  // `answerRange` replies with a part even when a request names no range.
  expect(await statusOf(audio_url!)).toBe(206)
  expect(await statusOf(audio_url!.replace('standup', 'renewal'))).toBe(403)
  // A later expiry is refused as well, so the time can't be changed without losing the permission.
  expect(await statusOf(audio_url!.replace(/expires=\d+/, `expires=${Date.now() + 1e12}`))).toBe(403)
  expect(await statusOf(audio_url!.replace(/\?.*/, ''))).toBe(403)
})
