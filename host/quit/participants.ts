/*
 * Adapts the recorder, the uploads and the page saver to the quit controller, which wants a
 * question or null and, optionally, a release to wait for. The questions are worked out from the
 * state at the moment of the call, so a later quit asks about what is going on then.
 */
import { t } from '@lingui/core/macro'
import type { UploadJob } from '~/bridge/uploads.ts'
import type { QuitParticipant } from './createQuitController.ts'

interface Recorder {
  readonly capturing: boolean
  /** A recording is still being saved. */
  readonly busy: boolean
  shutdown(): Promise<void>
}

/**
 * Capturing is tested first, so its question wins when the recorder is also busy. The release has
 * no condition: an idle recorder is shut down too.
 */
export function recorderParticipant(recorder: Recorder): QuitParticipant {
  return {
    confirmation() {
      if (recorder.capturing) {
        return {
          message: t`Stop recording and quit?`,
          detail: t`You can resume it when you open Tavrin again.`,
          buttons: [t`Quit`, t`Keep recording`],
        }
      }
      if (!recorder.busy) return null
      return {
        message: t`Quit Tavrin?`,
        detail: t`Tavrin will finish saving your recording when you reopen the app.`,
        buttons: [t`Quit`, t`Keep open`],
      }
    },
    release: () => recorder.shutdown(),
  }
}

/**
 * There is no release, so running uploads add a question but never delay a confirmed quit.
 */
export function uploadsParticipant(uploads: { getJobs(): readonly UploadJob[] }): QuitParticipant {
  return {
    confirmation() {
      if (!uploads.getJobs().some(({ state }) => state.status === 'uploading')) return null
      return {
        message: t`Quit Tavrin?`,
        detail: t`Uploads in progress will be canceled, and you'll need to upload those files again.`,
        buttons: [t`Quit`, t`Keep uploading`],
      }
    },
  }
}

/** What a page sends while it closes would be lost: the network ends with the last window. */
export const pagesParticipant = (savePages: () => Promise<void>): QuitParticipant => ({
  confirmation: () => null,
  release: savePages,
})
