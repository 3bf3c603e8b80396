import type { AudioApp, DetectedMeeting } from '../types.ts'

interface Window {
  platform: DetectedMeeting['platform']
  /** The title of a window that is only there during a meeting. Its group `title` names the meeting. */
  title: RegExp
}

interface Program {
  platform: DetectedMeeting['platform']
  name: RegExp
  windows: Window[]
}

const ZOOM: Window = { platform: 'zoom', title: /^Zoom (?:Meeting|Webinar)\b/ }
const TEAMS: Window = { platform: 'teams', title: /^(?<title>Meeting (?:with|in) .+?) \| Microsoft Teams/ }
const SLACK: Window = { platform: 'slack', title: /^(?<title>Huddle\b.*?)(?: [-–|] .*)?$/ }
const MEET: Window = { platform: 'meet', title: /^Meet [-–] (?:(?<code>[a-z]{3}-[a-z]{4}-[a-z]{3})\b|(?<title>.+))/ }

/** What browsers add to their pages' titles. Edge names the other pages and the user's profile too. */
const BROWSER_ENDING =
  /(?: and \d+ more pages?)?(?: - [^-]+)? - Microsoft Edge$| [-–—] (?:Google Chrome|Chromium|Mozilla Firefox|Brave|Opera|Vivaldi|Arc)\b.*$/

/** Programs that people meet in. Whatever else uses the microphone is no meeting. */
const PROGRAMS: Program[] = [
  { platform: 'zoom', name: /^zoom(?!\w)/i, windows: [ZOOM] },
  { platform: 'teams', name: /\bteams\b/i, windows: [TEAMS] },
  { platform: 'slack', name: /^slack\b/i, windows: [SLACK] },
  {
    platform: 'unknown',
    name: /^(?:webex|cisco webex|facetime|discord|skype|whatsapp|zalo|gotomeeting)\b/i,
    windows: [],
  },
  {
    platform: 'browser',
    name: /chrom(?:e|ium)|safari|firefox|\bedge\b|brave|\bopera\b|vivaldi|^arc$/i,
    windows: [MEET, ZOOM, TEAMS, SLACK],
  },
]

/** Whether a window's title alone says something about a meeting. */
export const isMeetingTitle = (title: string): boolean =>
  [MEET, ZOOM, TEAMS, SLACK].some((window) => window.title.test(title))

/**
 * The meetings that take place, as far as programs and window titles tell. A title is proof for a program of its own;
 * a browser must use the microphone too, since its titles are those of the pages in front.
 */
export function recognizeMeetings(apps: AudioApp[], titles: string[]): DetectedMeeting[] {
  return apps.flatMap((app) => {
    const program = PROGRAMS.find(({ name }) => name.test(app.name))
    if (!program) return []
    const window = findWindow(program, titles)
    if (!app.isUsingMic && (program.platform === 'browser' || !window)) return []
    return {
      platform: window?.platform ?? program.platform,
      pid: app.pid,
      appName: app.name,
      title: window?.title ?? '',
      url: window?.url ?? '',
      // A microphone alone may be a search by voice.
      shouldRecord: window !== undefined,
    }
  })
}

function findWindow({ windows }: Program, titles: string[]) {
  for (const { platform, title } of windows) {
    for (const text of titles) {
      const found = title.exec(text.replaceAll('\u200b', '').replace(BROWSER_ENDING, ''))
      const { title: name = '', code } = found?.groups ?? {}
      if (found) return { platform, title: name, url: code ? `https://meet.google.com/${code}` : '' }
    }
  }
  return undefined
}
