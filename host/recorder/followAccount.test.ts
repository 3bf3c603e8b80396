/*
 * Plays a sign-out and a new sign-in around a resume that is still waiting. The test holds the
 * sign-out hook and the resolver of the latest resume, so it decides which of them comes first.
 */
import { EventEmitter } from 'node:events'
import { expect, test } from 'vitest'
import type { AuthStatus } from '~/bridge/auth.ts'
import { followAccount } from './followAccount.ts'

test('nothing is detected any more from the moment that the user signs out', async () => {
  let signOut = async () => {}
  let finishResume = () => {}
  let watching = false
  const auth = Object.assign(new EventEmitter(), {
    status: 'signedIn' as AuthStatus,
    registerBeforeSignOut: (hook: () => Promise<void>) => (signOut = hook),
  })
  followAccount({
    auth: auth as never,
    preferences: Object.assign(new EventEmitter(), { get: () => ({ meetingDetection: true }) }) as never,
    recorder: {
      resumeUploads: () => new Promise<void>((resolve) => (finishResume = resolve)),
      // A resume that is waiting would see the recorder become free here.
      suspendUploads: async () => expect(watching).toBe(false),
    },
    prompts: { setWatching: (wanted) => void (watching = wanted) },
  })
  const settle = () => new Promise((settled) => setTimeout(settled))
  finishResume()
  await settle()
  expect(watching).toBe(true)

  // Starts a second resume, whose resolver replaces the first and stays open during the sign-out.
  auth.emit('status', 'signedIn')
  await signOut()
  // The status still says signed in here, so only the flag set by the hook keeps this late resume
  // from watching again.
  finishResume()
  await settle()
  expect(watching).toBe(false)
  auth.status = 'signedOut'
  auth.emit('status', 'signedOut')
  auth.status = 'signedIn'
  auth.emit('status', 'signedIn')
  finishResume()
  await settle()
  expect(watching).toBe(true)
})
