/*
 * Turns the data of a notification into a title, a description, a link and whether that link
 * leaves the app. A switch on the kind picks the wording and the path, and two small builders
 * shape the result: one for pages inside the app, one for booking pages outside. Messages stay
 * descriptors until a builder translates them with the i18n that was passed in, so the function
 * needs no React context.
 */
import type { I18n, MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { EntityKind, Id, InAppNotification } from '~/api/index.ts'
import { formatDateTime } from '~/ui/format/format.ts'
import {
  bookingUrl,
  companyPath,
  contactPath,
  filePath,
  meetingPrepPath,
  projectPath,
  recordingPath,
  taskPath,
} from '../../core/links.ts'

export interface NotificationDisplay {
  title: string
  description: string
  /** An app path, or an address outside. */
  href: string
  external: boolean
}

/**
 * Being a Record over EntityKind, this stops compiling when a kind is added without a path.
 */
const ENTITY_PATHS: Record<EntityKind, (workspaceKey: string, id: Id) => string> = {
  recording: recordingPath,
  contact: contactPath,
  company: companyPath,
  file: filePath,
}

interface Place {
  workspaceKey: string
  /** Where booking pages stand. */
  calendarAppUrl: string
  i18n: I18n
}

/** What the user reads of a notification; nothing for a kind that this version doesn't know. */
export function describeNotification(
  { data }: Pick<InAppNotification, 'data'>,
  { workspaceKey, calendarAppUrl, i18n }: Place,
): NotificationDisplay | undefined {
  // Plain strings pass through as they are, which lets a formatted date stand where a translatable
  // message would.
  const text = (description: string | MessageDescriptor) =>
    typeof description === 'string' ? description : i18n._(description)
  const inside = (title: string, description: string | MessageDescriptor, href: string) => ({
    title,
    description: text(description),
    href,
    external: false,
  })
  // taskPath and projectPath take an object that carries its workspace, whereas the other path
  // helpers take the workspace key and the id separately.
  const item = (id: Id) => ({ id, workspace: { url_key: workspaceKey } })
  // Takes just the two fields it needs, so the data of all three booking kinds can be passed in
  // whole.
  const booking = (fields: { booking_title: string; booking_public_id: string }, description: MessageDescriptor) => ({
    title: fields.booking_title,
    description: text(description),
    href: bookingUrl(calendarAppUrl, fields.booking_public_id),
    external: true,
  })

  switch (data.type) {
    case 'task_assigned': {
      // An empty or null name gets a sentence of its own, since a blank in the other one would
      // leave " assigned this task to you." The object around the value labels the placeholder for
      // translators.
      const description = data.assigned_by_name
        ? msg`${{ assignedByName: data.assigned_by_name }} assigned this task to you.`
        : msg`A teammate assigned this task to you.`
      return inside(data.task_title, description, taskPath(item(data.task_id)))
    }
    case 'task_comment': {
      const description = msg`${{ commenterName: data.commenter_name }} commented: ${{ commentBody: data.comment_body }}`
      return inside(data.task_title, description, taskPath(item(data.task_id)))
    }
    // Both kinds show the due time itself, for instance not "overdue", so the text stays true
    // however late it is read.
    case 'task_due_soon':
    case 'task_overdue':
      return inside(data.task_title, formatDateTime(data.due_at, i18n), taskPath(item(data.task_id)))
    case 'recording_ready': {
      const path = recordingPath(workspaceKey, data.recording_id)
      return inside(data.recording_title, msg`The recording is now ready to view.`, path)
    }
    case 'meeting_prep': {
      // Translated here because a title has to be a string by now; inside translates descriptions
      // alone.
      const title = text(msg`Meeting prep: ${{ meetingTitle: data.meeting_title }}`)
      const description = msg`Review your notes to prepare for your upcoming meeting.`
      return inside(title, description, meetingPrepPath(workspaceKey, data.meeting_prep_id))
    }
    case 'entity_shared': {
      const description = msg`${{ sharedByName: data.shared_by_name }} shared this with you.`
      // The entity's kind chooses the page: a 'file' with id 'f1' in workspace 'sales' leads to
      // /sales/files/f1.
      return inside(data.entity_title, description, ENTITY_PATHS[data.entity_type](workspaceKey, data.entity_id))
    }
    case 'project_update_published': {
      const description = msg`${{ authorName: data.author_name }} shared a project update`
      return inside(data.project_name, description, projectPath(item(data.project_id)))
    }
    case 'project_update_comment': {
      const description = msg`${{ commenterName: data.commenter_name }} commented: ${{ commentBody: data.comment_body }}`
      return inside(data.project_name, description, projectPath(item(data.project_id)))
    }
    case 'project_update_reminder':
      return inside(data.project_name, msg`Time to share a project update.`, projectPath(item(data.project_id)))
    case 'host_booking_created':
      return booking(data, msg`${{ inviteeName: data.invitee_name }} booked time with you.`)
    case 'host_booking_updated':
      return booking(data, msg`The booking with ${{ inviteeName: data.invitee_name }} was updated.`)
    case 'host_booking_cancelled':
      return booking(data, msg`${{ inviteeName: data.invitee_name }} canceled the booking.`)
    default:
      // A check for the compiler: a kind added to the type without a case above is an error here.
      // When the service sends an unknown kind, nothing is returned and the caller gets undefined.
      data satisfies never
  }
}
