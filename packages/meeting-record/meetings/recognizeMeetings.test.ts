/*
 * Gives `recognizeMeetings` one program and one window title at a time, and checks which meeting
 * comes out, if any.
 */
import { expect, test } from 'vitest'
import type { AudioApp, DetectedMeeting } from '../types.ts'
import { recognizeMeetings } from './recognizeMeetings.ts'

type Found = Partial<DetectedMeeting>

const speaking = (name: string): AudioApp => ({ pid: 7, name, isUsingMic: true, isPlayingAudio: false })
/**
 * Silent means only that the microphone is unused.
 */
const silent = (name: string): AudioApp => ({ ...speaking(name), isUsingMic: false })

// Each row holds its name, the program, the title and the fields that matter, or null for no
// meeting. In the Edge row the zero-width space goes first, then the ending ` and 3 more pages -
// Work - Microsoft Edge`, which leaves `Meet – Weekly` and so the title `Weekly`. `ZoomIt` fails
// because no letter may follow `zoom`.
test.each<[string, AudioApp, string, Found | null]>([
  ['a program by its microphone', speaking('zoom.us'), '', { platform: 'zoom', title: '', shouldRecord: false }],
  ['a program by its window', silent('Zoom Workplace'), 'Zoom Meeting', { platform: 'zoom', shouldRecord: true }],
  ['a program that is only open', silent('Zoom Workplace'), 'Zoom Workplace', null],
  [
    'a window that names the meeting',
    speaking('Microsoft Teams'),
    'Meeting in Design | Microsoft Teams',
    { platform: 'teams', title: 'Meeting in Design' },
  ],
  ['a chat in front', speaking('Microsoft Teams'), 'Chat | An | Microsoft Teams', { platform: 'teams', title: '' }],
  ['a huddle', speaking('slack'), 'Huddle: #clinic - Senna - Slack', { platform: 'slack', title: 'Huddle: #clinic' }],
  ['a page', speaking('Google Chrome'), 'Meet – Bob - Google Chrome', { platform: 'meet', title: 'Bob', url: '' }],
  [
    'a page that shows its code',
    speaking('Google Chrome'),
    'Meet – abc-defg-hij - Google Chrome',
    { platform: 'meet', title: '', url: 'https://meet.google.com/abc-defg-hij' },
  ],
  [
    'a page beside others',
    speaking('Microsoft Edge'),
    'Meet – Weekly and 3 more pages - Work - Microsoft\u200b Edge',
    { platform: 'meet', title: 'Weekly' },
  ],
  ['a page that hears nobody', silent('Firefox'), 'Meet – Weekly — Mozilla Firefox', null],
  ['a page out of sight', speaking('Safari'), 'Google Meet', { platform: 'browser', title: '', shouldRecord: false }],
  ['a program for something else', speaking('Voice Memos'), 'Zoom Meeting', null],
  ['a name that only begins alike', speaking('ZoomIt'), '', null],
])('%s', (_, app, title, expected) => {
  // Fields that a row leaves out aren't compared, but the length of the list is, so an empty list
  // proves that nothing was found.
  expect(recognizeMeetings([app], [title])).toMatchObject(expected ? [expected] : [])
})
