/*
 * Keeps the upload dialog's state in a form that can be shown again, and turns it into the fields
 * of a recording. A draft holds whole objects, such as a template with its title, where the
 * recording takes only an id or a reference.
 */
import type { ExternalCalendarEvent, Id, Workspace } from '~/api/index.ts'
import type { RecordingFields } from '~/bridge/index.ts'
import type { ParticipantListEntry } from '../recordings/participants/participantList.ts'

/** What the upload dialog holds. It travels with the job, so that a refused recording opens again as it was. */
export interface UploadDraft extends Omit<
  RecordingFields,
  'summaryTemplateId' | 'externalCalendarEvent' | 'participants'
> {
  participants: ParticipantListEntry[]
  /** Null is the workspace's default. */
  summaryTemplate: { id: Id; title: string } | null
  calendarEvent: ExternalCalendarEvent | null
  location: string
}

type Defaults = Pick<Workspace, 'default_recording_permissions' | 'default_recap_recipients'>

export const createUploadDraft = ({ workspace, title = '' }: { workspace: Defaults; title?: string }): UploadDraft => ({
  title,
  projectId: null,
  language: 'auto',
  location: '',
  participants: [],
  summaryTemplate: null,
  relatedItems: [],
  calendarEvent: null,
  permissions: workspace.default_recording_permissions,
  recapRecipients: workspace.default_recap_recipients,
  expectedSpeakerCount: null,
  transcriptionTerms: [],
})

export function uploadDraftToRecordingFields(draft: UploadDraft): RecordingFields {
  // `location` is taken out because it isn't one of the recording's fields. Whatever isn't named
  // here passes through unchanged. A participant with only a name becomes `{ name, email: null,
  // user_id: null }`, never with undefined values.
  const { summaryTemplate, calendarEvent, location: _, participants, ...fields } = draft
  return {
    ...fields,
    participants: participants.map(({ name, email, userId }) => ({
      name,
      email: email ?? null,
      user_id: userId ?? null,
    })),
    summaryTemplateId: summaryTemplate?.id ?? null,
    externalCalendarEvent: calendarEvent?.reference ?? null,
  }
}
