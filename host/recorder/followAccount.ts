import type { AuthSession } from '../auth/AuthSession.ts'
import type { PreferencesFileStore } from '../preferences/PreferencesFileStore.ts'
import type { MeetingPromptManager } from './prompts/MeetingPromptManager.ts'
import type { Recorder } from './Recorder.ts'

interface Options {
  auth: Pick<AuthSession, 'status' | 'on' | 'registerBeforeSignOut'>
  preferences: Pick<PreferencesFileStore, 'get' | 'on'>
  recorder: Pick<Recorder, 'resumeUploads' | 'suspendUploads'>
  prompts: Pick<MeetingPromptManager, 'setWatching'>
}

/** Recordings are delivered, and meetings detected, for whoever is signed in. */
export function followAccount({ auth, preferences, recorder, prompts }: Options): void {
  let signingOut = false
  const watch = () => {
    const { meetingDetection } = preferences.get()
    prompts.setWatching(auth.status === 'signedIn' && !signingOut && meetingDetection)
  }
  const resume = () => void recorder.resumeUploads().then(watch)
  const follow = () => {
    signingOut = false
    if (auth.status === 'signedIn') {
      resume()
      return
    }
    // The service has refused the tokens; after a sign-out by the user this finds nothing left to do.
    void recorder.suspendUploads()
    watch()
  }
  auth.registerBeforeSignOut(() => {
    // Or a meeting that waits to be recorded on would begin as soon as the recorder is free.
    signingOut = true
    watch()
    return recorder.suspendUploads()
  })
  auth.on('status', follow)
  auth.on('switched', resume)
  preferences.on('change', watch)
  // The present status was announced before there was a recorder to hear it.
  follow()
}
