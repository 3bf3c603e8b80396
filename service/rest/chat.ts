/*
 * Keeps each user's chat threads and has the assistant answer in them. Messages form a tree
 * through `parent_id`, and a thread points to its current message. Sending stores the question
 * with an empty reply, then hands both to `answer` to be filled. Listing a thread's messages also
 * resumes replies that were left unfinished, so that read can start work.
 */
import type { ChatMessage, Id } from '~/api/records.ts'
import { addAttachments } from '../attachments.ts'
import { answer, isBeingWritten, isUnfinished, stopAnswer } from '../chat/answers.ts'
import { planAnswer } from '../chat/assistant.ts'
import { readQuestion, type ChatContext } from '../chat/question.ts'
import type { ChatMessageRow, ThreadRow } from '../data.ts'
import { viewMessage, viewThread } from '../views/chat.ts'
import { byId, type Viewer } from '../views/viewer.ts'
import type { Call, CallAt, Handlers } from './handler.ts'
import { inWorkspace } from './lists.ts'
import { findRecord } from './records.ts'
import { checkText, find, forbidden, notFound } from './refusal.ts'

/** Everyone has their own. */
function findThread(call: CallAt<'thread_id'>, action?: 'update' | 'delete' | 'create_message'): ThreadRow {
  const thread = findRecord(call, 'thread_id', call.data.threads, 'thread')
  // Someone else's thread is reported as not found, not as forbidden, which doesn't give away that
  // it exists.
  if (thread.user_id !== call.user.id) throw notFound('thread')
  // The action completes the capability's name: `create_message` asks for `can_create_message`.
  // Without an action, owning the thread is enough.
  if (action && !viewThread(call, thread).capabilities[`can_${action}`]) throw forbidden('update', 'thread')
  return thread
}

const messagesOf = ({ data }: Viewer, { id }: ThreadRow) =>
  data.chatMessages.filter(({ thread_id }) => thread_id === id)

/**
 * The given fields come last and fill in what the defaults leave out; a reply starts with no
 * content.
 */
const createMessageRow = (fields: Pick<ChatMessageRow, 'thread_id' | 'parent_id' | 'author_role' | 'status'>) => ({
  id: crypto.randomUUID(),
  created_at: new Date().toISOString(),
  content: [],
  actions: [],
  attachments: [],
  file_ids: [],
  ...fields,
})

/** What the user sends; an edit or a retry makes another version of an earlier message. */
function readMessage(call: Call<'createThreadMessage'>, thread: ThreadRow): ChatMessageRow {
  const { body, workspace } = call
  const known = messagesOf(call, thread)
  const base = { thread_id: thread.id, author_role: 'user', status: 'completed' } as const
  // Blank text gives no part at all, so a message can consist of attachments alone.
  const text = (value: string): ChatMessage['content'] => (value.trim() === '' ? [] : [{ type: 'text', text: value }])
  if (body.type !== 'send') {
    const earlier = find(known, 'id', body.message_id, 'message')
    // The new version takes the earlier one's parent and so stands beside it, not below it: if B
    // answers A, an edit of B makes C, which answers A too. The earlier message stays as it was.
    const { parent_id, content, actions, attachments } = earlier
    return {
      ...createMessageRow({ ...base, parent_id }),
      content: body.type === 'edit' ? text(body.text) : structuredClone(content),
      actions,
      attachments,
    }
  }
  // Called only for its check that the message belongs to this thread. Null starts a new branch at
  // the root.
  if (body.current_message_id !== null) find(known, 'id', body.current_message_id, 'message')
  // A recording is only pointed to, once it is found. Other inputs are first added as attachments,
  // and the message keeps their ids.
  const attachments = body.attachments.flatMap((input): ChatMessageRow['attachments'] =>
    'recording_id' in input
      ? [{ type: 'recording', id: find(call.data.recordings, 'id', input.recording_id, 'recording').id }]
      : addAttachments(call, workspace.id, [input]).map((id) => ({ type: 'attachment', id })),
  )
  return {
    ...createMessageRow({ ...base, parent_id: body.current_message_id }),
    content: text(body.input.text),
    actions: body.input.actions,
    attachments,
  }
}

function beginAnswer(
  context: ChatContext,
  thread: ThreadRow,
  question: ChatMessageRow,
  reply: ChatMessageRow,
  webSearch: boolean,
) {
  // Handed over as a function, so the question isn't read or planned before `answer` calls it.
  const plan = () => planAnswer(readQuestion(context, thread, question, webSearch))
  return answer(context, { thread, question, answer: reply, plan })
}

/** Goes on with what an earlier run of the service, or the demo, has left unfinished. */
function resumeAnswers(call: ChatContext, thread: ThreadRow): void {
  for (const reply of messagesOf(call, thread)) {
    const question = byId(call.data.chatMessages, reply.parent_id)
    // Skips replies whose question is gone, that are finished, or that are being written already.
    // Without the last check, listing twice would start the same answer twice.
    if (!question || !isUnfinished(reply) || isBeingWritten(call, reply)) continue
    // Not awaited, so the list doesn't wait for the answers.
    void beginAnswer(call, thread, question, reply, true)
  }
}

function deleteThread({ data }: Viewer, id: Id): void {
  data.threads = data.threads.filter((thread) => thread.id !== id)
  // Messages are stored apart from their thread and would stay behind without this.
  data.chatMessages = data.chatMessages.filter(({ thread_id }) => thread_id !== id)
}

export const chatHandlers = {
  listThreads(call) {
    const { data, user, workspace, query } = call
    const scopes = ['task_id', 'project_id', 'entity_id'] as const
    // A scope that the query leaves out or empty lets all threads by; several given scopes must
    // all match. The result holds functions, so a thread is viewed only when its function is
    // called.
    return inWorkspace(data.threads, workspace)
      .filter((thread) => thread.user_id === user.id)
      .filter((thread) => scopes.every((scope) => !query.get(scope) || thread[scope] === query.get(scope)))
      .toSorted((a, b) => b.updated_at.localeCompare(a.updated_at))
      .map((thread) => () => viewThread(call, thread))
  },

  createThread(call) {
    const { data, user, workspace, body } = call
    const { title, task_id = null, project_id = null, entity_id = null } = body
    checkText('title', title, 0, 100)
    const thread: ThreadRow = {
      id: crypto.randomUUID(),
      workspace_id: workspace.id,
      user_id: user.id,
      title,
      current_message_id: null,
      task_id,
      project_id,
      entity_id,
      updated_at: new Date().toISOString(),
    }
    data.threads.push(thread)
    return viewThread(call, thread)
  },

  getThread: (call) => viewThread(call, findThread(call)),

  updateThread(call) {
    const thread = findThread(call, 'update')
    checkText('title', call.body.title, 1, 100)
    thread.title = call.body.title
    return viewThread(call, thread)
  },

  deleteThread(call) {
    const thread = findThread(call, 'delete')
    // Answers are stopped while their messages can still be found; after the deletion there would
    // be nothing left to go through.
    for (const message of messagesOf(call, thread)) stopAnswer(call, message)
    deleteThread(call, thread.id)
  },

  listThreadMessages(call) {
    const thread = findThread(call)
    // The views are built before the answers resume, from the state in which the thread was found.
    const messages = messagesOf(call, thread).map((message) => viewMessage(call, message))
    resumeAnswers(call, thread)
    return messages
  },

  createThreadMessage(call) {
    const thread = findThread(call, 'create_message')
    const question = readMessage(call, thread)
    // Must be worked out before the push, or the new reply would count itself as unfinished. It is
    // pending while another reply in the thread is still open.
    const status = messagesOf(call, thread).some(isUnfinished) ? 'pending' : 'running'
    const reply = createMessageRow({ thread_id: thread.id, parent_id: question.id, author_role: 'assistant', status })
    call.data.chatMessages.push(question, reply)
    // The new time also moves the thread to the top of `listThreads`.
    Object.assign(thread, { current_message_id: reply.id, updated_at: question.created_at })
    return beginAnswer(call, thread, question, reply, call.body.web_search.enabled)
  },

  stopMessage(call) {
    // Searching only the user's own thread keeps the id of a message elsewhere from being stopped
    // here.
    const message = find(messagesOf(call, findThread(call)), 'id', call.path.message_id, 'message')
    stopAnswer(call, message)
  },
} satisfies Handlers
