/*
 * Sends, withdraws and displays the user's rating of AI outputs. `useAiFeedbackRating` decides
 * between the two mutations, and each of these on success calls `patchCachedAiFeedback`, which
 * writes the result into the cached messages, summaries and meeting preps. The components then get
 * the new rating as their `feedback` prop. The details form uses the same submit mutation with a
 * fuller body.
 */
import { useRef } from 'react'
import type { OperationCaches } from '~/api/caches.ts'
import type { AiFeedback, AiFeedbackBody, AiFeedbackReason, AiFeedbackTarget, Id } from '~/api/index.ts'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import { useWorkspace } from '../core/session/session.ts'

/** Which notice on sharing an output with us the form shows. */
export const AI_FEEDBACK_CONSENT_NOTICE_VERSION = 'ai-feedback-review-v1'

/** A rating of what one generation produced, or the withdrawal of a rating. */
export type AiFeedbackChange = { generationId: Id; feedback: AiFeedback } | { feedbackId: Id }

/**
 * The part that messages, summaries and prep generations have in common. An output whose
 * `generation_id` is null is not matched by a new rating.
 */
interface RatedOutput {
  generation_id: Id | null
  feedback: AiFeedback | null
}

/** Shows a rating on every cached copy of the output. */
export function patchCachedAiFeedback(caches: OperationCaches, workspace_id: Id, change: AiFeedbackChange): void {
  const path = { workspace_id }
  // A new rating is matched by generation, a withdrawal by feedback id, since that is what the
  // delete request carries. With `{ feedbackId: 'f1' }`, the output whose feedback has the id `f1`
  // gets null, and an output without feedback stays as it is.
  const isMeant = ({ generation_id, feedback }: RatedOutput) =>
    'feedbackId' in change ? feedback?.id === change.feedbackId : generation_id === change.generationId
  const patch = <Output extends RatedOutput>(output: Output): Output =>
    isMeant(output) ? { ...output, feedback: 'feedbackId' in change ? null : change.feedback } : output

  // The change doesn't say which thread or entity the output belongs to, so the path names the
  // workspace alone and each output is tested by `patch`.
  caches.update('listThreadMessages', { path }, (messages) => messages.map(patch))
  caches.update('fetchEntitySummary', { path }, (cached) => ({
    ...cached,
    summary: cached.summary && patch(cached.summary),
  }))
  caches.update('fetchMeetingPrep', { path }, (prep) => ({
    ...prep,
    generation: prep.generation && patch(prep.generation),
  }))
  caches.updateItems('listMeetingPreps', { path }, (prep) => ({
    ...prep,
    generation: prep.generation && patch(prep.generation),
  }))
}

export function useSubmitAiFeedbackMutation() {
  const caches = useOperationCaches()
  return useApiMutation('submitAiFeedback', {
    // The id comes from the answer and has to be cached: withdrawing the rating later needs it.
    onSuccess: ({ id, rating, workspace_id, generation_id }) =>
      patchCachedAiFeedback(caches, workspace_id, { generationId: generation_id, feedback: { id, rating } }),
  })
}

export function useDeleteAiFeedbackMutation() {
  const caches = useOperationCaches()
  return useApiMutation('deleteAiFeedback', {
    onSuccess: (_, { path }) => patchCachedAiFeedback(caches, path.workspace_id, { feedbackId: path.feedback_id }),
  })
}

export interface FeedbackDetails {
  reason: AiFeedbackReason
  comment: string
  /** The output may be looked at. */
  share: boolean
}

/**
 * The comment is trimmed, and a blank one becomes null: `'  '` gives null, `' Wrong date '` gives
 * `'Wrong date'`. The notice version is sent along just when the user agreed to share.
 */
export const buildDetailedFeedbackBody = (
  target: AiFeedbackTarget,
  { reason, comment, share }: FeedbackDetails,
): AiFeedbackBody => ({
  target,
  rating: 'down',
  reasons: [reason],
  comment: comment.trim() || null,
  allow_content_review: share,
  consent_notice_version: share ? AI_FEEDBACK_CONSENT_NOTICE_VERSION : null,
})

interface RatingOptions {
  onDownvote: () => void
  onError: (error: unknown) => void
}

/** The user's rating of an output, and what changes it: the present one again withdraws it. */
export function useAiFeedbackRating(
  { feedback, target }: { feedback: AiFeedback | null; target: AiFeedbackTarget },
  { onDownvote, onError }: RatingOptions,
) {
  const { id: workspace_id } = useWorkspace()
  const submit = useSubmitAiFeedbackMutation()
  const withdraw = useDeleteAiFeedbackMutation()
  const loading = submit.isPending || withdraw.isPending
  // A second press comes before the first one has been drawn.
  const running = useRef(false)

  // With a present rating of `up`, `rate('up')` deletes it and `rate('down')` submits a new one.
  // Failures end in `onError`, so callers may ignore the promise.
  async function rate(rating: AiFeedback['rating']): Promise<void> {
    if (running.current) return
    running.current = true
    try {
      if (feedback?.rating === rating) {
        await withdraw.mutateAsync({ path: { workspace_id, feedback_id: feedback.id } })
        return
      }
      // The promise is kept and awaited after `onDownvote`, so the form opens during the request
      // while a failure still lands in the catch below.
      const sent = submit.mutateAsync({ path: { workspace_id }, body: { target, rating } })
      if (rating === 'down') onDownvote()
      await sent
    } catch (error) {
      onError(error)
    } finally {
      running.current = false
    }
  }

  // Shows the pressed rating before the answer is there. With `up` stored and `down` pressed, this
  // gives `down` while the request runs; if it fails, the value falls back to the stored `up`. A
  // running withdrawal shows as null.
  const submitted = submit.isPending ? submit.variables.body.rating : undefined
  return { rating: submitted ?? (withdraw.isPending ? null : (feedback?.rating ?? null)), loading, rate }
}
