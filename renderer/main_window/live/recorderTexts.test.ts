import { expect, test } from 'vitest'
import type { SerializedError } from '~/bridge/index.ts'
import { conferenceFromCalendarConference, conferenceFromUrl } from './conferences.ts'
import { recorderErrorMessage } from './recorderErrorMessage.ts'

/**
 * Returns the descriptor's own message instead of looking it up in a catalogue.
 */
const translate = ({ message }: { message?: string }) => message!
/**
 * The fields are spread last, so a row overrides the defaults; without a `code`, only the name or
 * a cause can match.
 */
const error = (fields: Partial<SerializedError>): SerializedError =>
  ({ name: 'Error', message: 'Raw words', ...fields }) as SerializedError

const NETWORK = 'Check your internet connection, then start a new recording.'
const DISK = 'Free up disk space, then reopen Tavrin.'
const DEVICE = 'Check your audio devices, then start a new recording.'

// The last row has ENOSPC below a service error: the walk stops at that error, so the outer
// message is shown and not the advice about the disk.
test.each<[name: string, error: SerializedError, text: string]>([
  ['a network error in another', error({ cause: error({ cause: error({ code: 'ECONNRESET' }) }) }), NETWORK],
  ['the disk before the network', error({ code: 'ENOSPC', cause: error({ code: 'ETIMEDOUT' }) }), DISK],
  ['the capture module', error({ name: 'CaptureError' }), DEVICE],
  ['the capture module in another', error({ cause: error({ name: 'CaptureError' }) }), 'Raw words'],
  ['a line given up', error({ name: 'RecordingReconnectExhaustedError' }), 'Connection to the server lost.'],
  ['the service', { code: 'internal', message: 'Raw words' }, 'Something went wrong. Try again later.'],
  [
    'the service in another, whose causes are its own',
    error({ cause: { code: 'internal', message: 'x', cause: error({ code: 'ENOSPC' }) } as SerializedError }),
    'Raw words',
  ],
])('explains a failure of %s', (_, failure, text) => {
  expect(recorderErrorMessage(translate, { type: 'failed', error: failure })).toBe(text)
})

test.each([
  ['https://MEET.google.com/abc', 'google_meet'],
  ['https://meet.google.com.example.com/abc', undefined],
  ['https://senna.zoom.us/j/1', 'zoom'],
  ['https://notzoom.us/j/1', undefined],
  ['https://teams.live.com/meet/1', 'microsoft_teams'],
  ['meet.google.com', undefined],
  ['', undefined],
])('recognises %s as %s', (url, provider) => {
  // The optional chaining lets rows without a provider expect undefined, whatever empty result the
  // function gives.
  expect(conferenceFromUrl(url)?.provider).toBe(provider)
})

// An unknown link leaves the choice to `kind`, and a known one wins even over `phone`.
test('a calendar’s word counts where the link tells nothing', () => {
  const conference = { join_url: 'https://video.example.com/1', kind: 'microsoft_teams' }
  expect(conferenceFromCalendarConference(conference)?.provider).toBe('microsoft_teams')
  expect(conferenceFromCalendarConference({ ...conference, kind: 'phone' })).toBeNull()
  expect(conferenceFromCalendarConference({ join_url: 'https://zoom.us/j/1', kind: 'phone' })?.provider).toBe('zoom')
})
