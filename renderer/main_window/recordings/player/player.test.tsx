/*
 * Runs the player, its controls and the clip player against real media elements in a browser. The
 * sounds are generated silence, so lengths and positions are known exactly. Playback runs on its
 * own clock, which is why most expectations poll, or compare with a bound instead of one value.
 * The first two tests go through the provider; the third drives a RecordingPlayer directly,
 * without React.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { wavHeader } from '~/service/media/sound.ts'
import { createFakeDesktop } from '../../core/testing/fakeDesktop.ts'
import { createFakeService } from '../../core/testing/fakeService.ts'
import { TestProviders } from '../../core/testing/TestProviders.tsx'
import { ClipPlayer } from '../ClipPlayer.tsx'
import { useMediaElement } from '../screens/media/useMediaElement.ts'
import { PlayerControls } from './PlayerControls.tsx'
import { RecordingPlayer } from './RecordingPlayer.ts'
import { RecordingPlayerProvider } from './RecordingPlayerProvider.tsx'
import { useRecordingPlayer } from './useRecordingPlayer.ts'

const RATE = 8000

/** The address of a silent recording. */
function silence(seconds: number): string {
  // One byte per sample makes the number of samples also the number of bytes. In 8-bit WAV the
  // samples are unsigned, so silence is the middle value 128, not 0.
  const header = wavHeader({ rate: RATE, bytesPerSample: 1 }, seconds * RATE)
  return URL.createObjectURL(new Blob([header, new Uint8Array(seconds * RATE).fill(128)], { type: 'audio/wav' }))
}

const recording = { title: 'Weekly', workspace: { id: 'senna', name: 'Senna', url_key: 'senna' }, thumbnail_url: null }

/**
 * Registers the element on a click rather than on mount, so a test can also see the controls while
 * the player has none.
 */
function Player({ source, startTime = 0 }: { source: string; startTime?: number }) {
  const media = useMediaElement(source, startTime)
  const registerElement = useRecordingPlayer((player) => player.registerElement)
  return (
    <>
      <video ref={media} muted data-testid="media" />
      <button onClick={() => registerElement(media.current)}>Register</button>
      <PlayerControls player={useRecordingPlayer()} />
    </>
  )
}

const show = (player: React.ReactNode) => (
  <TestProviders host={createFakeDesktop()} client={createFakeService({}).client}>
    <RecordingPlayerProvider recording={recording}>{player}</RecordingPlayerProvider>
  </TestProviders>
)
const media = () => page.getByTestId('media').element() as HTMLVideoElement
const button = (name: string) => page.getByRole('button', { name, exact: true })

test('the controls move the playback, and the system knows what plays', async () => {
  await render(show(<Player source={silence(3600)} startTime={3} />))
  await expect.element(button('Play')).toBeDisabled()
  await button('Register').click()
  await expect.element(button('Pause')).toBeEnabled()
  expect(navigator.mediaSession.metadata).toMatchObject({ title: 'Weekly', artist: 'Senna' })
  await button('Pause').click()
  expect(media().currentTime).toBeGreaterThan(3)
  // Seeking back 5 from 3.5 would give -1.5; the player stops at 0. Forward 15 from there gives
  // exactly 15, as the playback is paused.
  media().currentTime = 3.5
  await expect.element(page.getByText('0:00:03 / 1:00:00')).toBeVisible()
  await button('Back 5 seconds').click()
  await expect.poll(() => media().currentTime).toBe(0)
  await button('Forward 15 seconds').click()
  await expect.element(page.getByText('0:00:15 / 1:00:00')).toBeVisible()
  // Matched by its beginning, since the button's name also contains the current rate.
  const speed = page.getByRole('button', { name: /^Playback speed/ })
  await speed.click()
  await page.getByRole('menuitemcheckbox', { name: '1.5×' }).click()
  await expect.element(speed).toHaveTextContent('1.5×')
  // Neither the steps nor the new speed may start a paused playback.
  expect(media().paused).toBe(true)
})

test('a new address goes on where the old one was, and another moment of the page starts there', async () => {
  const screen = await render(show(<Player source={silence(60)} />))
  await expect.poll(() => media().readyState).toBeGreaterThan(0)
  // Position, rate and pause are all set away from their defaults, so the new address can't pass
  // by starting afresh.
  media().pause()
  media().currentTime = 42
  media().playbackRate = 2
  const next = silence(60)
  await screen.rerender(show(<Player source={next} />))
  await expect.poll(() => [media().src, media().currentTime]).toEqual([next, 42])
  expect([media().playbackRate, media().paused]).toEqual([2, true])
  // Same address, other start time: this counts as a jump, so it plays. The upper bound of 42
  // proves that it left the old position.
  await screen.rerender(show(<Player source={next} startTime={7} />))
  await expect.poll(() => media().paused).toBe(false)
  expect(media().currentTime).toBeGreaterThanOrEqual(7)
  expect(media().currentTime).toBeLessThan(42)

  media().currentTime = 30
  // This address holds no playable sound, so the element ends in an error. The next good address
  // has to take up position 30, the rate and the playing again, though startTime is still 7.
  await screen.rerender(show(<Player source="data:audio/wav,gone" startTime={7} />))
  await expect.poll(() => media().error).not.toBeNull()
  await screen.rerender(show(<Player source={silence(60)} startTime={7} />))
  await expect.poll(() => media().paused).toBe(false)
  expect(media().currentTime).toBeGreaterThanOrEqual(30)
  expect(media().playbackRate).toBe(2)
})

test('the player pauses for any other that starts on the page', async () => {
  const player = new RecordingPlayer()
  const [own, other] = [document.createElement('video'), document.createElement('video')]
  // Muted, so the browser lets them play without a gesture. They have to be in the document,
  // because the player hears of others through a capturing listener there.
  for (const element of [own, other]) {
    element.muted = true
    element.src = silence(5)
    document.body.append(element)
  }
  player.getState().registerElement(own)
  player.getState().togglePlay()
  await expect.poll(() => player.getState().paused).toBe(false)
  await other.play()
  await expect.poll(() => player.getState().paused).toBe(true)
  expect(other.paused).toBe(false)
  // Taking the element away resets the state to that of no media.
  player.getState().registerElement(null)
  expect(player.getState()).toMatchObject({ ready: false, duration: 0 })
  for (const element of [own, other]) element.remove()
})

test('a clip plays its own span, and again from its start', async () => {
  const src = silence(6)
  // Without a gesture before it the browser plays no sound.
  await userEvent.click(document.body)
  const { container } = await render(show(<ClipPlayer src={src} hasVideo={false} clip={{ start: 2, end: 3 }} />))
  const media = container.querySelector('video')!
  // Yields false while the clip plays, so the poll passes only once it has stopped at the end of
  // its span, 3. The times shown count from the clip's start: 1 second of 1.
  await expect.poll(() => media.paused && media.currentTime).toBeGreaterThanOrEqual(3)
  await expect.element(page.getByText('0:01 / 0:01')).toBeVisible()
  // The span may be over before another step of the test could look.
  ;(button('Play clip').element() as HTMLElement).click()
  // Read in the same turn as the click, before the playback can move on from 2.
  expect([media.currentTime, media.paused]).toEqual([2, false])
})
