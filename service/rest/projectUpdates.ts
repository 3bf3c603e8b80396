/*
 * Publishes, changes and deletes the updates of a project, and takes comments on them. An update
 * row holds its health and a comparison with the update before, while its text and attachments
 * live in a project comment that `comment_id` points to; replies hang under that same comment.
 * Handlers that start from an update id go through `findUpdate`, which also finds the project and
 * checks the workspace. Creating or deleting an update therefore has to deal with two lists,
 * `projectUpdates` and `projectComments`.
 */
import type { Id } from '~/api/records.ts'
import { recordActivity } from '../activities.ts'
import { addAttachments, changeAttachments } from '../attachments.ts'
import type { ProjectRow, ProjectUpdateRow } from '../data.ts'
import { notifyOthers } from '../notifications.ts'
import { createCommentRow } from '../rows.ts'
import { viewComment } from '../views/comments.ts'
import { updatesOf, viewProject, viewProjectUpdate } from '../views/projects.ts'
import { isCompleted, statusOf } from '../views/statuses.ts'
import { byId, type Viewer } from '../views/viewer.ts'
import type { CallAt, Handlers } from './handler.ts'
import { findProject } from './projects.ts'
import { checkText, find, forbidden, notFound } from './refusal.ts'
import { acceptSuggestion } from './suggestions.ts'

function findUpdate(call: CallAt<'project_update_id'>): { update: ProjectUpdateRow; project: ProjectRow } {
  const update = find(call.data.projectUpdates, 'id', call.path.project_update_id, 'project_update')
  const project = byId(call.data.projects, update.project_id)
  // An update row carries no workspace check of its own, so its project decides. If the project is
  // gone, the optional access gives undefined and the update counts as not found too.
  if (project?.workspace_id !== call.path.workspace_id) throw notFound('project_update')
  return { update, project }
}

/** Only its author may change an update. */
function findOwnUpdate(call: CallAt<'project_update_id'>, action: 'update' | 'delete') {
  const found = findUpdate(call)
  if (found.update.user_id !== call.user.id) throw forbidden(action, 'project_update')
  return found
}

/**
 * Scope is the number of tasks in the project and completed is how many of them have a completed
 * status, both counted at the moment of the call.
 */
function countWork({ data }: Viewer, projectId: Id) {
  const tasks = data.tasks.filter(({ project_id }) => project_id === projectId)
  const statuses = tasks.map(({ status_id }) => statusOf(data.taskStatuses, status_id))
  return { to_completed: statuses.filter(isCompleted).length, to_scope: tasks.length }
}

/** What changed since the update before. */
function compare(viewer: Viewer, project: ProjectRow) {
  // The first entry of `updatesOf` is taken as the update before, so this must run before the new
  // row is stored. If that one ended at 3 of 8 tasks and the project now stands at 5 of 10, the
  // result goes from 3 and 8 to 5 and 10. For a first update the counts start from 0 and the other
  // fields from null.
  const [previous] = updatesOf(viewer, project.id)
  return {
    ...countWork(viewer, project.id),
    from_completed: previous?.to_completed ?? 0,
    from_scope: previous?.to_scope ?? 0,
    from_status: previous?.to_status ?? null,
    to_status: statusOf(viewer.data.projectStatuses, project.status_id),
    from_priority: previous?.to_priority ?? null,
    to_priority: project.priority,
    from_start_date: previous?.to_start_date ?? null,
    to_start_date: project.start_date,
    from_end_date: previous?.to_end_date ?? null,
    to_end_date: project.end_date,
  }
}

export const projectUpdateHandlers = {
  fetchProjectUpdate: (call) => viewProjectUpdate(call, findUpdate(call).update),

  createProjectUpdate(call) {
    const { data, user, body } = call
    const project = findProject(call)
    checkText('content', body.content.body, 1, 12_000)
    // Accepting takes two calls: the first gets the suggestion's id, the second the id of what
    // came of it. The project exists already, so both happen at once here.
    acceptSuggestion(call, 'project_update', body.ref_project_update_suggestion_id)(project.id)
    const comment = createCommentRow({
      workspace_id: project.workspace_id,
      project_id: project.id,
      user_id: user.id,
      body: body.content.body,
      attachment_ids: addAttachments(call, project.workspace_id, body.content.attachments),
    })
    data.projectComments.push(comment)
    // The comment is made first because the update needs its id. `compare` is evaluated while this
    // object is built, before the push below.
    const update: ProjectUpdateRow = {
      id: crypto.randomUUID(),
      project_id: project.id,
      health: body.health,
      user_id: user.id,
      comment_id: comment.id,
      is_ai: false,
      created_at: new Date().toISOString(),
      ...compare(call, project),
    }
    data.projectUpdates.push(update)
    recordActivity(call, project, { type: 'update_added', update_id: update.id })
    notifyOthers(call, project.workspace_id, [project.lead_id, ...project.member_user_ids], {
      type: 'project_update_published',
      project_id: project.id,
      project_name: project.name,
      author_name: user.name,
      health: update.health,
    })
    return viewProjectUpdate(call, update)
  },

  updateProjectUpdate(call) {
    // The empty default lets a caller change the health alone, without sending any content.
    const { health, content = {} } = call.body
    const { update, project } = findOwnUpdate(call, 'update')
    checkText('content', content.body, 1, 12_000)
    if (health) update.health = health
    const comment = byId(call.data.projectComments, update.comment_id)
    if (comment) {
      comment.attachment_ids = changeAttachments(call, project.workspace_id, comment.attachment_ids, content)
      // Only a new text marks the comment as edited; a change of attachments or health does not.
      if (content.body !== undefined) Object.assign(comment, { body: content.body, edited: true })
    }
    return viewProjectUpdate(call, update)
  },

  /** The answer has the update that is the latest now. */
  deleteProjectUpdate(call) {
    const { data } = call
    const { update, project } = findOwnUpdate(call, 'delete')
    data.projectUpdates = data.projectUpdates.filter((other) => other !== update)
    // Removes the comment that holds the update's text and the replies under it. Replies made by
    // `createProjectUpdateComment` hang directly on that comment, so looking one level down finds
    // them.
    data.projectComments = data.projectComments.filter(
      ({ id, parent_comment_id }) => id !== update.comment_id && parent_comment_id !== update.comment_id,
    )
    return viewProject(call, project)
  },

  createProjectUpdateComment(call) {
    const { data, user, body } = call
    const { update, project } = findUpdate(call)
    checkText('body', body.body, 1, 12_000)
    // The parent is the comment behind the update, not the update itself, since the two have
    // different ids.
    const comment = createCommentRow({
      workspace_id: project.workspace_id,
      project_id: project.id,
      parent_comment_id: update.comment_id,
      user_id: user.id,
      body: body.body,
      attachment_ids: addAttachments(call, project.workspace_id, body.attachments),
    })
    data.projectComments.push(comment)
    // Addressed to the update's author, whereas a new update is addressed to the project's lead
    // and members.
    notifyOthers(call, project.workspace_id, [update.user_id], {
      type: 'project_update_comment',
      project_id: project.id,
      project_name: project.name,
      commenter_name: user.name,
      comment_body: comment.body,
    })
    return viewComment(call, comment)
  },
} satisfies Handlers
