import type { Desktop, MeetingPrompt, PermissionKind } from '~/bridge/index.ts'

/** How a card answers the host, which changes its list then. */
export const promptActions = (bridge: Desktop['meetingPrompts'], { id }: MeetingPrompt) => ({
  onStartRecording: () => void bridge.startRecording(id),
  onEndRecording: () => void bridge.endRecording(id),
  onOpenPermissionSettings: (permission: PermissionKind) => void bridge.openPermissionSettings(permission),
  onDismiss: () => void bridge.dismiss(id),
})
