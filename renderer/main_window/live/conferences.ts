/*
 * Recognises which meeting service a link or a calendar entry belongs to, and gives its label and
 * logo. Links are judged by their host name; a calendar entry's own word for its kind is used when
 * its link tells nothing. What can't be recognised gives `null`, which callers take as nothing to
 * show.
 */
import type { MessageDescriptor } from '@lingui/core'
import type { ExternalCalendarEvent } from '~/api/index.ts'
import { CONFERENCE_PROVIDER_LABELS, type ConferenceProvider } from '../recordings/recordingVocabulary.ts'
import googleMeetLogo from './logos/googleMeet.svg'
import microsoftTeamsLogo from './logos/microsoftTeams.svg'
import zoomLogo from './logos/zoom.svg'

export interface ConferenceInfo {
  provider: ConferenceProvider
  label: MessageDescriptor
  /** The address of a picture. */
  logo: string
}

/**
 * The `Record` type makes the compiler ask for an entry here when a provider is added.
 */
export const CONFERENCE_INFOS: Record<ConferenceProvider, Omit<ConferenceInfo, 'provider'>> = {
  google_meet: { label: CONFERENCE_PROVIDER_LABELS.google_meet, logo: googleMeetLogo },
  microsoft_teams: { label: CONFERENCE_PROVIDER_LABELS.microsoft_teams, logo: microsoftTeamsLogo },
  zoom: { label: CONFERENCE_PROVIDER_LABELS.zoom, logo: zoomLogo },
}

/** Companies have subdomains of their own for their meetings. */
const MEETING_DOMAINS = [
  ['microsoft_teams', 'teams.microsoft.com'],
  ['microsoft_teams', 'teams.live.com'],
  ['zoom', 'zoom.us'],
  ['zoom', 'zoom.com'],
] as const

export const conferenceInfo = (provider: ConferenceProvider): ConferenceInfo => ({
  provider,
  ...CONFERENCE_INFOS[provider],
})

/**
 * `Object.hasOwn` leaves out inherited names, so a kind such as `toString` isn't taken for a
 * provider.
 */
const isProvider = (kind: string | null | undefined): kind is ConferenceProvider =>
  kind !== null && kind !== undefined && Object.hasOwn(CONFERENCE_INFOS, kind)

/**
 * Both sides get a dot in front, so `zoom.us` itself matches as well as `team.zoom.us`, but
 * `notzoom.us` doesn't.
 */
export function conferenceFromUrl(url: string): ConferenceInfo | null {
  // `new URL` would throw on such text.
  if (!URL.canParse(url)) return null
  const { hostname } = new URL(url)
  if (hostname === 'meet.google.com') return conferenceInfo('google_meet')
  // The dot keeps out the domains of others that merely end alike.
  const match = MEETING_DOMAINS.find(([, domain]) => `.${hostname}`.endsWith(`.${domain}`))
  return match ? conferenceInfo(match[0]) : null
}

/** By its link, else by what the calendar says it is. */
export function conferenceFromCalendarConference(
  conference: Partial<NonNullable<ExternalCalendarEvent['conference']>> | null | undefined,
): ConferenceInfo | null {
  if (!conference) return null
  const { join_url, kind } = conference
  // An empty or unrecognised link falls through to the kind.
  return (join_url && conferenceFromUrl(join_url)) || (isProvider(kind) ? conferenceInfo(kind) : null)
}
