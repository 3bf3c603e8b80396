/*
 * Types the stored snapshots of live assists, each tied to a recording.
 */
import type { Id, LiveAssistCustomization, LiveAssistSnapshot } from '~/api/records.ts'

export interface LiveData {
  liveAssists: (LiveAssistSnapshot & { recording_id: Id; customization: LiveAssistCustomization })[]
}
