/*
 * Gives components their access to the host through one context for each group, with hooks that
 * read them. Most hooks demand a provider, while those for the recorder and the meeting prompts
 * accept null. Preferences and upload jobs go through stores, and their hooks subscribe the
 * component so that it renders again when the host announces a change.
 */
import { createContext, useContext, useSyncExternalStore } from 'react'
import type { Desktop, Preferences, UploadJob } from '~/bridge/index.ts'
import { useRequiredContext } from '../useRequiredContext.ts'
import type { PreferencesStore } from './PreferencesStore.ts'
import type { UploadStore } from './UploadStore.ts'

/** Screens reach the host through these alone, so each depends only on the groups that it is handed. */
export const DesktopAppContext = createContext<Desktop['app'] | null>(null)
export const DesktopUpdatesContext = createContext<Desktop['updates'] | null>(null)
export const DesktopNotificationsContext = createContext<Desktop['notifications'] | null>(null)
export const DesktopPushContext = createContext<Desktop['push'] | null>(null)
/**
 * Carries the store and not the bridge group, since a snapshot and a subscription are needed to
 * render from it.
 */
export const DesktopPreferencesContext = createContext<PreferencesStore | null>(null)
export const RecorderContext = createContext<Desktop['recorder'] | null>(null)
export const MeetingPromptsContext = createContext<Desktop['meetingPrompts'] | null>(null)
export const UploadStoreContext = createContext<UploadStore | null>(null)

export const useDesktopApp = () => useRequiredContext(DesktopAppContext, 'useDesktopApp', 'a DesktopAppContext')

export const useDesktopUpdates = () =>
  useRequiredContext(DesktopUpdatesContext, 'useDesktopUpdates', 'a DesktopUpdatesContext')

export const useDesktopNotifications = () =>
  useRequiredContext(DesktopNotificationsContext, 'useDesktopNotifications', 'a DesktopNotificationsContext')

export const useDesktopPush = () => useRequiredContext(DesktopPushContext, 'useDesktopPush', 'a DesktopPushContext')

/**
 * For callers that only set something: it doesn't subscribe, so a changed preference doesn't
 * render them again.
 */
export const useDesktopPreferencesStore = () =>
  useRequiredContext(DesktopPreferencesContext, 'useDesktopPreferencesStore', 'a DesktopPreferencesContext')

export function useDesktopPreferences(): Preferences {
  // Taking the methods off the store works only because they are arrow function fields. It also
  // keeps them identical between renders, so React doesn't subscribe anew each time.
  const { subscribe, getSnapshot } = useDesktopPreferencesStore()
  return useSyncExternalStore(subscribe, getSnapshot)
}

/** Null where the host has no recorder. */
export const useRecorder = () => useContext(RecorderContext)

/** Null where the host has no recorder, and asks nothing about meetings. */
export const useMeetingPrompts = () => useContext(MeetingPromptsContext)

export const useUploadStore = () => useRequiredContext(UploadStoreContext, 'useUploadStore', 'an UploadProvider')

export function useUploadJobs(): UploadJob[] {
  const { subscribe, getJobs } = useUploadStore()
  // The snapshot must stay the same array until something changes, or React would render without
  // end. The store returns the array it was last given, not a copy.
  return useSyncExternalStore(subscribe, getJobs)
}
