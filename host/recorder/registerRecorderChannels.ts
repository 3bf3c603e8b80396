/*
 * Connects the pages' channels to the recorder and the meeting prompts. Requests go to the
 * matching method of the stack, and the stack's events go back to the windows as broadcasts.
 * Whether there is a stack can be asked in any case, while the other channels are registered just
 * when there is one.
 */
import { channels } from '~/bridge/index.ts'
import type { IpcRouter } from '../ipc/IpcRouter.ts'
import { openPermissionSettings } from '../links/openPermissionSettings.ts'
import type { WindowManager } from '../windows/WindowManager.ts'
import type { RecorderStack } from './stack.ts'

/** Without a stack the pages learn just that, and nothing else answers them. */
export function registerRecorderChannels(router: IpcRouter, windows: WindowManager, stack: RecorderStack | null): void {
  // Registered before the check below, so that pages get false as an answer where there is no
  // stack.
  router.handleSync(channels.recorder.available, () => stack !== null)
  if (!stack) return
  registerRecorder(router, windows, stack)
  registerMeetingPrompts(router, windows, stack)
}

function registerRecorder(router: IpcRouter, windows: WindowManager, stack: RecorderStack): void {
  const { recorder, bar } = stack
  const channel = channels.recorder
  router.handle(channel.getState, () => recorder.getState())
  // A recording started by a page begins with all system audio and belongs to no meeting, whereas
  // one accepted from a prompt brings its application and meeting along. An event sent by the page
  // is replaced with null.
  router.handle(channel.start, (_, target) =>
    recorder.start({
      // Which event a recording belongs to is for the host to find and for the service to be asked.
      target: target.type === 'new' ? { ...target, calendarEvent: null } : target,
      source: { type: 'system' },
      meeting: null,
    }),
  )
  router.handle(channel.listApps, () => recorder.listApps())
  router.handle(channel.end, () => recorder.end())
  router.handle(channel.endInterrupted, (_, target) => recorder.endInterrupted(target))
  router.handle(channel.dismissInterrupted, (_, recordingId) => recorder.dismissInterrupted(recordingId))
  router.handle(channel.retryDelivery, (_, recordingId) => recorder.retryDelivery(recordingId))
  router.handle(channel.discardRecording, (_, recordingId) => recorder.discardRecording(recordingId))
  // This one goes to the stack, as the recorder isn't what waits for the deletion.
  router.handle(channel.expectAccountDeletion, (_, userId) => stack.expectAccountDeletion(userId))
  router.handle(channel.discardAccountRecordings, (_, userId) => recorder.discardAccountRecordings(userId))
  router.handle(channel.pause, () => recorder.pause())
  router.handle(channel.resume, () => recorder.resume())
  router.handle(channel.setMicrophoneMuted, (_, muted) => recorder.setMicrophoneMuted(muted))
  router.handle(channel.setSource, (_, source) => recorder.setSource(source))
  router.on(channel.setBarSize, (size) => bar.setSize(size))
  // Each change carries the whole state. A page that opens later gets the current one through
  // getState.
  recorder.on('change', (state) => windows.broadcast(channel.onChange, state))
  recorder.on('completed', (recording) => windows.broadcast(channel.onCompleted, recording))
}

function registerMeetingPrompts(router: IpcRouter, windows: WindowManager, { prompts, overlay }: RecorderStack): void {
  const channel = channels.meetingPrompts
  router.handle(channel.getState, () => prompts.getPrompts())
  router.handle(channel.startRecording, (_, promptId) => prompts.startRecording(promptId))
  router.handle(channel.endRecording, (_, promptId) => prompts.endRecording(promptId))
  router.handle(channel.openPermissionSettings, (_, permission) => openPermissionSettings(permission))
  router.handle(channel.dismiss, (_, promptId) => prompts.dismiss(promptId))
  router.on(channel.setHoveredPrompt, (promptId) => {
    // The overlay lets clicks through until the pointer is over a prompt, and does so again on
    // null. The same id then holds the countdown.
    overlay.setInteractive(promptId !== null)
    prompts.setHoveredPrompt(promptId)
  })
  router.on(channel.setFocusedPrompt, (promptId) => prompts.setFocusedPrompt(promptId))
  prompts.on('change', (list) => windows.broadcast(channel.onChange, list))
}
