/*
 * Declares the preferences and the channels that read and change them. A page has its first values
 * before its own code runs, then gets whole new sets through onChange, while each setter sends a
 * single field.
 */
import { listener, request, value } from './channel.ts'

/**
 * The type is derived from this list, so a language is added in one place.
 */
export const LANGUAGES = ['en', 'vi'] as const
export const THEMES = ['system', 'light', 'dark'] as const
export type Language = (typeof LANGUAGES)[number]
export type Theme = (typeof THEMES)[number]

export interface Preferences {
  language: Language
  theme: Theme
  lastWorkspaceId: string | null
  /** Whether detected meetings are offered for recording. */
  meetingDetection: boolean
  /** Read from the operating system each time, never stored. */
  openAtLogin: boolean
}

export const preferences = {
  initial: value<Preferences>('preferences:get'),
  onChange: listener<Preferences>('preferences:changed'),
  setLanguage: request<[Language]>('preferences:set-language'),
  setTheme: request<[Theme]>('preferences:set-theme'),
  setOpenAtLogin: request<[boolean]>('preferences:set-open-at-login'),
  setLastWorkspaceId: request<[string | null]>('preferences:set-last-workspace-id'),
  setMeetingDetection: request<[boolean]>('preferences:set-meeting-detection'),
}
