/*
 * Stores and removes the ratings that users give to generated output. A rating is tied to the
 * generation that wrote the output, so generationOf first resolves the target to such an id.
 * Together with the user, that id finds an earlier rating to replace.
 */
import type { AiFeedbackTarget, Id } from '~/api/records.ts'
import type { FeedbackRow } from '../data.ts'
import { canSee } from '../views/access.ts'
import type { Viewer } from '../views/viewer.ts'
import type { Handlers } from './handler.ts'
import { find, notFound } from './refusal.ts'

/** What was rated, by the generation that wrote it. */
function generationOf(viewer: Viewer, target: AiFeedbackTarget): Id {
  switch (target.type) {
    case 'summary': {
      // A summary's id is derived from its recording: portal-kickoff has portal-kickoff-summary,
      // and at version 2 its generation is portal-kickoff-summary-2.
      const recording = viewer.data.recordings.find(({ id }) => `${id}-summary` === target.summary_id)
      if (!recording || !canSee(viewer, recording)) throw notFound('summary')
      return `${recording.id}-summary-${recording.summary_version}`
    }
    case 'meeting_prep':
      return find(viewer.data.meetingPreps, 'id', target.meeting_prep_id, 'meeting_prep') && target.generation_id
    case 'chat_response':
      return target.message_id
    default:
      // A new type of target fails the type check here until it has its own case.
      return target satisfies never
  }
}

export const intelligenceHandlers = {
  /** One rating for each user and output: a later one replaces it. */
  submitAiFeedback(call) {
    const { data, user, workspace, body } = call
    const { target, ...rating } = body
    const generation_id = generationOf(call, target)
    const known = data.feedback.find((row) => row.user_id === user.id && row.generation_id === generation_id)
    // A replaced rating keeps its id, so an id the page already holds stays valid.
    const row: FeedbackRow = {
      id: known?.id ?? crypto.randomUUID(),
      workspace_id: workspace.id,
      user_id: user.id,
      generation_id,
      ...rating,
    }
    data.feedback = [...data.feedback.filter((other) => other !== known), row]
    return { id: row.id, rating: row.rating, workspace_id: row.workspace_id, generation_id }
  },

  deleteAiFeedback({ data, user, path }) {
    const row = find(data.feedback, 'id', path.feedback_id, 'feedback')
    // Another user's rating is answered as if it didn't exist.
    if (row.user_id !== user.id) throw notFound('feedback')
    data.feedback = data.feedback.filter((other) => other !== row)
  },
} satisfies Handlers
