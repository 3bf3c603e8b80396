/*
 * Keeps the summary templates of a workspace, from listing and reading to cloning and deleting.
 * Requests for one template go through findTemplate, which settles visibility first and then the
 * right to act. Payloads are checked before a row is stored or changed, and answers are views made
 * for the caller, apart from the sections, which are given as stored.
 */
import type { SummaryTemplatePayload } from '~/api/records.ts'
import type { SummaryTemplateRow } from '../data.ts'
import { canSeeTemplate, viewTemplate } from '../views/summaryTemplates.ts'
import type { Call, CallAt, Handlers } from './handler.ts'
import { inWorkspace, matches } from './lists.ts'
import { findRecord } from './records.ts'
import { checkText, forbidden, notFound, Refusal } from './refusal.ts'

function findTemplate(call: CallAt<'template_id'>, action?: 'update' | 'delete'): SummaryTemplateRow {
  const template = findRecord(call, 'template_id', call.data.summaryTemplates, 'summary_template')
  if (!canSeeTemplate(call, template)) throw notFound('summary_template')
  // The capability's name is built from the action, so 'update' reads can_update. Without an
  // action, being able to see the template is enough.
  if (action && !viewTemplate(call, template).capabilities[`can_${action}`]) throw forbidden(action, 'summary_template')
  return template
}

function checkPayload({ title, sections }: SummaryTemplatePayload): void {
  checkText('title', title, 1, 255)
  if (sections.length === 0) throw new Refusal({ code: 'invalid_argument', message: 'A template needs a section.' })
  for (const section of sections) {
    checkText('sections', section.title, 1, 255)
    checkText('sections', section.prompt, 1, 1500)
  }
}

function addTemplate(call: Call<'createSummaryTemplate'> | Call<'cloneSummaryTemplate'>) {
  checkPayload(call.body)
  const row: SummaryTemplateRow = {
    id: crypto.randomUUID(),
    workspace_id: call.workspace.id,
    user_id: call.user.id,
    is_recommended: false,
    created_at: new Date().toISOString(),
    ...call.body,
  }
  call.data.summaryTemplates.push(row)
  return viewTemplate(call, row)
}

/** The newest first, and what comes with the service last. */
const inOrder = (a: SummaryTemplateRow, b: SummaryTemplateRow) =>
  Number(a.is_recommended) - Number(b.is_recommended) || b.created_at.localeCompare(a.created_at)

export const summaryTemplateHandlers = {
  listWorkspaceSummaryTemplates(call) {
    const { data, workspace, query } = call
    const [q, language, category] = [query.get('q'), query.get('language'), query.get('category')]
    return inWorkspace(data.summaryTemplates, workspace)
      .filter(
        (row) =>
          canSeeTemplate(call, row) &&
          matches(q, row.title) &&
          (!language || row.language === language) &&
          (!category || row.category === category),
      )
      .toSorted(inOrder)
      .map((row) => viewTemplate(call, row))
  },

  fetchSummaryTemplate: (call) => viewTemplate(call, findTemplate(call)),
  fetchSummaryTemplateSections: (call) => findTemplate(call).sections,
  createSummaryTemplate: (call) => addTemplate(call),

  cloneSummaryTemplate(call) {
    // Called for its refusals alone: the source must be visible to the caller, while the content
    // of the copy comes from the body.
    findTemplate(call)
    return addTemplate(call)
  },

  updateSummaryTemplate(call) {
    const row = findTemplate(call, 'update')
    // Must come before Object.assign, which changes the stored row in place.
    checkPayload(call.body)
    return viewTemplate(call, Object.assign(row, call.body))
  },

  deleteSummaryTemplate(call) {
    const gone = findTemplate(call, 'delete')
    // Puts a new array in place, so a reference to the old one taken earlier still holds the
    // deleted row.
    call.data.summaryTemplates = call.data.summaryTemplates.filter((row) => row !== gone)
    // What was written with it stays.
    for (const recording of call.data.recordings) {
      if (recording.summary_template_id === gone.id) recording.summary_template_id = null
    }
  },
} satisfies Handlers
