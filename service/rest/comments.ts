/*
 * Handles comments on tasks and projects: editing, deleting, reacting and listing replies for
 * both, and creating them for tasks. The two kinds differ only in the list they start from. inTask
 * and inProject find the task or project in the path and narrow the stored comments to it, and the
 * shared helpers search that narrowed list, so a comment id from elsewhere isn't matched. Rows are
 * changed in place within call.data, and what is answered goes through viewComment.
 */
import type { Id } from '~/api/records.ts'
import { recordActivity } from '../activities.ts'
import { addAttachments, changeAttachments } from '../attachments.ts'
import type { CommentRow } from '../data.ts'
import { notifyOthers } from '../notifications.ts'
import { createCommentRow } from '../rows.ts'
import { viewComment } from '../views/comments.ts'
import type { CallAt, Handlers } from './handler.ts'
import { findProject } from './projects.ts'
import { checkText, find, forbidden, notFound } from './refusal.ts'
import { findTask } from './tasks.ts'

const MAX_LENGTH = 12_000

type CommentCall = CallAt<'comment_id'>

const inTask = (call: CallAt<'task_id' | 'comment_id'>) => {
  const { id } = findTask(call)
  // The filter gives a new array of the same row objects. Changing a row changes the stored
  // comment, but adding or removing one has to go through call.data.
  return call.data.taskComments.filter(({ task_id }) => task_id === id)
}
const inProject = (call: CallAt<'project_id' | 'comment_id'>) => {
  const { id } = findProject(call)
  return call.data.projectComments.filter(({ project_id }) => project_id === id)
}

const findComment = ({ path }: CommentCall, comments: CommentRow[]) => find(comments, 'id', path.comment_id, 'comment')

function findChangeable(call: CommentCall, comments: CommentRow[], action: 'update' | 'delete'): CommentRow {
  const comment = findComment(call, comments)
  // The right is read from the same view that the caller is shown, so what they are told they may
  // do and what is enforced can't drift apart. For 'delete' the key is can_delete.
  if (!viewComment(call, comment).capabilities[`can_${action}`]) throw forbidden(action, 'comment')
  return comment
}

function updateComment(
  call: CommentCall & { body: Parameters<typeof changeAttachments>[3] & { body?: string } },
  comments: CommentRow[],
) {
  const comment = findChangeable(call, comments, 'update')
  // Checked before the attachments are touched, so a refused text leaves the comment as it was.
  checkText('body', call.body.body, 1, MAX_LENGTH)
  comment.attachment_ids = changeAttachments(call, comment.workspace_id, comment.attachment_ids, call.body)
  // Only a body with text marks the comment as edited; a change of attachments alone leaves the
  // flag as it stands.
  if (call.body.body !== undefined) Object.assign(comment, { body: call.body.body, edited: true })
  return viewComment(call, comment)
}

/** Whoever reacts twice alike has reacted once. */
function react(call: CommentCall & { body: { emoji: string } }, comments: CommentRow[], adds: boolean) {
  const { user, body } = call
  const comment = findComment(call, comments)
  // User and emoji together identify a reaction: one user can leave several different emojis, and
  // several users the same one.
  const isOwn = (reaction: { user_id: Id; emoji: string }) =>
    reaction.user_id === user.id && reaction.emoji === body.emoji
  // Removing a reaction that isn't there changes nothing, so this direction can be repeated as
  // well.
  if (!adds) comment.reactions = comment.reactions.filter((reaction) => !isOwn(reaction))
  else if (!comment.reactions.some(isOwn)) {
    comment.reactions.push({ user_id: user.id, emoji: body.emoji, created_at: new Date().toISOString() })
  }
  return viewComment(call, comment)
}

/** Newest first. */
const repliesOf = (call: CommentCall, comments: CommentRow[]) => {
  const parent = findComment(call, comments)
  // Only direct replies are listed. The times are compared as text, which follows their order as
  // long as all are written in the same ISO format.
  return comments
    .filter(({ parent_comment_id }) => parent_comment_id === parent.id)
    .toSorted((a, b) => b.created_at.localeCompare(a.created_at))
    .map((reply) => viewComment(call, reply))
}

/**
 * Takes out the comment together with the rows that name it as their parent, one level deep.
 */
const without = (comments: CommentRow[], { id }: CommentRow) =>
  comments.filter((other) => other.id !== id && other.parent_comment_id !== id)

export const commentHandlers = {
  createTaskComment(call) {
    const { data, user, body } = call
    const task = findTask(call)
    checkText('body', body.body, 1, MAX_LENGTH)
    const parent = data.taskComments.find(({ id }) => id === body.parent_comment_id)
    // The parent was looked up among the comments of all tasks, so its task has to be compared
    // here. An unknown id leaves parent undefined, which differs from task.id too and ends in the
    // same refusal.
    if (body.parent_comment_id && parent?.task_id !== task.id) throw notFound('comment')
    // Attachments are added while this argument is built, after the checks above, so a comment
    // refused by them adds none.
    const comment = createCommentRow({
      workspace_id: task.workspace_id,
      task_id: task.id,
      parent_comment_id: body.parent_comment_id,
      user_id: user.id,
      body: body.body,
      attachment_ids: addAttachments(call, task.workspace_id, body.attachments),
    })
    data.taskComments.push(comment)
    // Replies stand below their comment, not in the history.
    if (!parent) recordActivity(call, task, { type: 'comment_added', comment_id: comment.id })
    notifyOthers(call, task.workspace_id, task.subscriber_ids, {
      type: 'task_comment',
      task_id: task.id,
      task_title: task.title,
      commenter_name: user.name,
      comment_body: comment.body,
    })
    return viewComment(call, comment)
  },

  updateTaskComment: (call) => updateComment(call, inTask(call)),
  updateProjectComment: (call) => updateComment(call, inProject(call)),

  deleteTaskComment(call) {
    // The row is looked for among this task's comments, but removed from the whole list: storing
    // the narrowed one would drop the comments of every other task. If findChangeable throws, the
    // assignment doesn't happen and the list stays.
    call.data.taskComments = without(call.data.taskComments, findChangeable(call, inTask(call), 'delete'))
  },
  deleteProjectComment(call) {
    call.data.projectComments = without(call.data.projectComments, findChangeable(call, inProject(call), 'delete'))
  },

  addTaskCommentReaction: (call) => react(call, inTask(call), true),
  addProjectCommentReaction: (call) => react(call, inProject(call), true),
  removeTaskCommentReaction: (call) => react(call, inTask(call), false),
  removeProjectCommentReaction: (call) => react(call, inProject(call), false),

  listTaskCommentReplies: (call) => repliesOf(call, inTask(call)),
  listProjectCommentReplies: (call) => repliesOf(call, inProject(call)),
} satisfies Handlers
