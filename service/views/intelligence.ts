/*
 * Shapes what was generated about an item: its summary and the suggestions drawn from it.
 * Suggestions are stored in one list for all kinds, so `viewSuggestions` narrows it to the entity
 * once, then splits it by kind and swaps the ids in each row for the views of what they name. An
 * id that leads nowhere gives null in its field, and the suggestion itself stays.
 */
import type { EntitySuggestions, EntitySummary, Id, SuggestionKind, SuggestionState } from '~/api/records.ts'
import type { EntityRow, SuggestionRow } from '../data.ts'
import { findEntity, type StoredEntity } from './access.ts'
import { viewCompany, viewContact } from './entities.ts'
import { feedbackOn } from './feedback.ts'
import { viewProject } from './projects.ts'
import { statusOf } from './statuses.ts'
import { viewTask } from './tasks.ts'
import { byId, pick, summarizeUser, type Viewer } from './viewer.ts'

export function viewSummary(viewer: Viewer, { type, row }: StoredEntity): EntitySummary {
  // Only recordings have summaries. The other kinds report 'processed' with nothing in it, so that
  // a reader doesn't wait for one.
  if (type !== 'recording') return { summary_status: 'processed', summary: null, summary_template: null }
  // The version is part of the id, so a rating belongs to one version of the summary: for the
  // recording 'r1' at version 2 it is looked up under 'r1-summary-2', and version 3 starts
  // unrated.
  const generation_id = `${row.id}-summary-${row.summary_version}`
  // A summary without sections is given as null, while the status is passed on either way. A
  // summary without its own time takes that of the row's last update.
  return {
    summary_status: row.summary_status,
    summary:
      row.summary.length === 0
        ? null
        : {
            id: `${row.id}-summary`,
            generation_id,
            created_at: row.summarized_at ?? row.updated_at,
            summary_sections: row.summary,
            summary_version: row.summary_version,
            feedback: feedbackOn(viewer, generation_id),
          },
    summary_template: templateOf(viewer, row),
  }
}

/**
 * A template that was removed after its use gives null.
 */
function templateOf({ data }: Viewer, { summary_template_id }: EntityRow): EntitySummary['summary_template'] {
  const template = byId(data.summaryTemplates, summary_template_id)
  return template ? pick(template, 'id', 'title') : null
}

/**
 * Suggestions may leave a person out altogether, and `?? null` turns that into the null that
 * `summarizeUser` takes.
 */
const personOf = (viewer: Viewer, id: Id | null | undefined) => {
  const user = summarizeUser(viewer, id ?? null)
  return user && pick(user, 'name', 'avatar_url')
}

/**
 * The row type of one kind, so that each mapping below can use the fields that only its kind has.
 */
type Of<Kind extends SuggestionKind> = Extract<SuggestionRow, { suggestion_type: Kind }>

export function viewSuggestions(viewer: Viewer, entityId: Id): EntitySuggestions {
  const { data } = viewer
  const rows = data.suggestions.filter(({ entity_id }) => entity_id === entityId)
  const ofKind = <Kind extends SuggestionKind>(kind: Kind) =>
    rows.filter((row): row is Of<Kind> => row.suggestion_type === kind)
  // Takes several states, and a row counts when it is in one of them.
  const countOf = (...states: SuggestionState[]) => rows.filter(({ state }) => states.includes(state)).length

  // `subject_id` is taken out of each row and the thing that it names put in instead. The totals
  // count rows of all kinds, `total` in whatever state and `open_total` only the open ones.
  return {
    task_suggestions: ofKind('task').map(({ subject_id, ...row }) => {
      const task = byId(data.tasks, subject_id)
      return {
        ...row,
        status: row.status_id ? statusOf(data.taskStatuses, row.status_id) : null,
        assignee: personOf(viewer, row.assignee_id),
        task: task ? viewTask(viewer, task) : null,
      }
    }),
    project_suggestions: ofKind('project').map(({ subject_id, ...row }) => {
      const project = byId(data.projects, subject_id)
      return {
        ...row,
        status: row.status_id ? statusOf(data.projectStatuses, row.status_id) : null,
        lead: personOf(viewer, row.lead_id),
        project: project ? viewProject(viewer, project) : null,
      }
    }),
    project_update_suggestions: ofKind('project_update').map(({ subject_id: _, ...row }) => {
      // Here the project comes from `project_id`, unlike the suggestions above, which look up
      // their `subject_id`.
      const project = byId(data.projects, row.project_id ?? null)
      return { ...row, project: project ? viewProject(viewer, project) : null }
    }),
    contact_suggestions: ofKind('contact').map(({ subject_id, ...row }) => {
      // `findEntity` searches all kinds of items, so the type is checked before the row is shown
      // as a contact; companies below do the same.
      const contact = subject_id ? findEntity(data, subject_id) : undefined
      return { ...row, contact: contact?.type === 'contact' ? viewContact(viewer, contact.row) : null }
    }),
    company_suggestions: ofKind('company').map(({ subject_id, ...row }) => {
      const company = subject_id ? findEntity(data, subject_id) : undefined
      return { ...row, company: company?.type === 'company' ? viewCompany(viewer, company.row) : null }
    }),
    total: rows.length,
    open_total: countOf('open'),
  }
}
