/*
 * Declares the prompts about meetings and the channels by which a page shows and answers them.
 * Both getState and onChange carry the whole list, so a page replaces what it has and merges
 * nothing. Starting, ending and dismissing name a prompt by its id, while hover and focus go as
 * messages without a reply.
 */
import type { ExternalCalendarEvent, Id, Timestamp } from '~/api/records.ts'
import { listener, message, request } from './channel.ts'
import type { PermissionKind, RecorderNotice } from './recorder.ts'

/**
 * A running countdown has a fixed end, from which a page can work out the rest by its own clock; a
 * paused one has no end and holds the rest itself.
 */
export type PromptCountdown =
  | { status: 'running'; /** Milliseconds since the epoch. */ endsAt: number }
  | { status: 'paused'; remainingMs: number }

export type MeetingPrompt = { /** In a main window its card has the keyboard. */ focused?: true } & (
  | {
      type: 'detected'
      id: string
      title: string | null
      platform: string
      appName: string
      meetingUrl: string | null
      calendarEvent: ExternalCalendarEvent | null
      detectedAt: Timestamp
      starting: boolean
    }
  | { type: 'notice'; id: string; notice: RecorderNotice }
  | { type: 'resumed'; id: string; recordingId: Id; title: string }
  | { type: 'ended'; id: string; recordingId: Id; title: string; countdown: PromptCountdown }
)

export const meetingPrompts = {
  getState: request<[], MeetingPrompt[]>('meeting-prompts:get'),
  onChange: listener<MeetingPrompt[]>('meeting-prompts:changed'),
  startRecording: request<[promptId: string]>('meeting-prompts:start-recording'),
  endRecording: request<[promptId: string]>('meeting-prompts:end-recording'),
  openPermissionSettings: request<[PermissionKind]>('meeting-prompts:open-permission-settings'),
  dismiss: request<[promptId: string]>('meeting-prompts:dismiss'),
  setHoveredPrompt: message<[promptId: string | null]>('meeting-prompts:set-hovered-prompt'),
  setFocusedPrompt: message<[promptId: string | null]>('meeting-prompts:set-focused-prompt'),
}
