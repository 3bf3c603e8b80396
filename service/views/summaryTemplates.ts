/*
 * Shapes summary template rows for whoever looks at them. `viewTemplate` doesn't ask
 * `canSeeTemplate` itself, so a caller has to check that first.
 */
import type { SummaryTemplate } from '~/api/records.ts'
import type { SummaryTemplateRow } from '../data.ts'
import { summarizeUser, type Viewer } from './viewer.ts'
import { isAdmin } from './workspaces.ts'

/** Who wrote the templates that every workspace starts with. */
const SERVICE = { name: 'Tavrin', avatar_url: null }

export const canSeeTemplate = ({ user }: Viewer, { visibility, user_id }: SummaryTemplateRow): boolean =>
  visibility !== 'private' || user_id === user.id

/** Recommended ones are there to be copied. */
export function viewTemplate(viewer: Viewer, row: SummaryTemplateRow): SummaryTemplate {
  const { sections: _, created_at: __, ...template } = row
  const author = summarizeUser(viewer, row.user_id)
  // Recommended templates stay fixed even for admins; the others may be changed by their writer or
  // by an admin of their workspace.
  const mayChange = !row.is_recommended && (row.user_id === viewer.user.id || isAdmin(viewer, row.workspace_id))
  return {
    ...template,
    user: author ? { name: author.name, avatar_url: author.avatar_url } : SERVICE,
    capabilities: { can_update: mayChange, can_delete: mayChange, can_clone: true },
  }
}
