import type { AiFeedback, Id } from '~/api/records.ts'
import { pick, type Viewer } from './viewer.ts'

/** How the viewer has rated what a generation wrote. */
export function feedbackOn({ data, user }: Viewer, generationId: Id): AiFeedback | null {
  const row = data.feedback.find(({ user_id, generation_id }) => user_id === user.id && generation_id === generationId)
  return row ? pick(row, 'id', 'rating') : null
}
