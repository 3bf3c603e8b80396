/*
 * Holds the plans that change records on the user's behalf. They build a request body, pass it
 * through `callAs` to the REST handlers and word the reply from the outcome. A tool step is only
 * described when it is yielded: the writer runs it later and resumes the plan with a refusal or
 * undefined. Results that the reply needs are therefore kept in variables which the step's
 * function fills. `writeDocument` uses a `write` act instead, which reports no refusal to the
 * plan.
 */
import type { Task } from '~/api/records.ts'
import type { ProjectRow, TaskRow } from '../data.ts'
import { directoryHandlers } from '../rest/directory.ts'
import { libraryHandlers } from '../rest/library.ts'
import { inWorkspace, matches } from '../rest/lists.ts'
import { projectUpdateHandlers } from '../rest/projectUpdates.ts'
import { beginningOf, taskHandlers } from '../rest/tasks.ts'
import { canSeeTask, viewTask } from '../views/tasks.ts'
import { viewFile } from '../views/entities.ts'
import { byId } from '../views/viewer.ts'
import { say, runTool, think, type Plan } from './acts.ts'
import { callAs, type Question } from './question.ts'

const capitalize = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)
/**
 * Square brackets in a title would disturb the link's label in Markdown: PD-4 “Fix [urgent] bug”
 * is shown as “PD-4 · Fix urgent bug”.
 */
const linkTask = ({ path }: Question, { id, key, title }: Pick<Task, 'id' | 'key' | 'title'>) =>
  `[${key} · ${title.replace(/[[\]]/g, '')}](${path(`tasks/${id}`)})`

/**
 * Only builds the act; the plan that calls it has to yield it.
 */
function refuse({ tell }: Question): ReturnType<typeof say> {
  return say(
    tell(
      "I'm not allowed to change that for you. Someone who may edit it can do it, or give you access.",
      'Tôi không được phép thay đổi mục này thay bạn. Người có quyền chỉnh sửa có thể làm hoặc cấp quyền cho bạn.',
    ),
  )
}

export function* createTask(question: Question, wish: string): Plan {
  const { context, thread, tell } = question
  const { data, user, workspace } = context
  // “call the lab.” becomes “Call the lab”. A wish of nothing but dots and spaces ends up empty,
  // which is why `||` brings in the default title.
  const title = capitalize(wish.replace(/[.!…\s]+$/, '')) || tell('New task', 'Công việc mới')
  const teams = inWorkspace(data.teams, workspace)
  const project = byId(data.projects, thread.project_id)
  // Teams of the thread's project are preferred. Without a project, or if none of its teams is in
  // this workspace, the list is empty and all the workspace's teams are offered to `beginningOf`.
  const onProject = teams.filter(({ id }) => project?.team_ids.includes(id))
  // Fields after the `beginningOf` spread win over any of the same name in it. The project and
  // entity are added only if the thread has them.
  const body = {
    title,
    ...beginningOf(context, onProject.length > 0 ? onProject : teams),
    assignee_id: user.id,
    ...(project && { project_id: project.id }),
    ...(thread.entity_id && { context: [{ type: 'entity' as const, entity_id: thread.entity_id }] }),
  }
  // Filled when the writer runs the step. The step's function itself returns nothing, so the
  // tool's stored result is null and not the whole task.
  let task: Task | undefined
  const refusal = yield runTool(
    'create_task',
    body,
    { doing: tell('Creating a task', 'Đang tạo công việc'), done: tell(`Created “${title}”`, `Đã tạo “${title}”`) },
    async () => void (task = await taskHandlers.createTask(callAs<'createTask'>(context, {}, body))),
  )
  // After a stop the tool never ran, so `task` can be missing without a refusal. The act yielded
  // here is then not performed.
  if (refusal || !task) return yield refuse(question)
  yield say(
    tell(
      `Done. ${linkTask(question, task)} is in **${task.team.name}**${project ? ` and belongs to **${project.name}**` : ''}, assigned to you. Tell me when it's due, or who else should take it.`,
      `Xong. ${linkTask(question, task)} thuộc nhóm **${task.team.name}**${project ? ` và dự án **${project.name}**` : ''}, được giao cho bạn. Hãy cho tôi biết hạn hoàn thành hoặc người nên nhận việc.`,
    ),
  )
}

/** The task that a text names by its key or by words of its title. */
export function findTask({ context, thread }: Question, words: string): TaskRow | undefined {
  const { data, workspace } = context
  // Tasks that the user can't see are left out first, so neither a key nor a title can reveal
  // them.
  const rows = inWorkspace(data.tasks, workspace).filter((task) => canSeeTask(context, task))
  // Case doesn't matter: “pd-4” is looked up as PD-4. A text with a key is decided by that key
  // alone, and an unknown one gives undefined without a search by title.
  const key = /\b[A-Z]{1,4}-\d+\b/i.exec(words)?.[0].toUpperCase()
  if (key) return rows.find((task) => viewTask(context, task).key === key)
  // Empty words or a bare “this task” mean the thread's own task. “This report” doesn't fit the
  // whole pattern and is searched for among the titles, where the first match wins.
  if (/^(it|this|that|this task|việc này|công việc này)?$/i.test(words.trim())) return byId(rows, thread.task_id)
  return rows.find(({ title }) => matches(words, title))
}

export function* completeTask(question: Question, words: string): Plan {
  const { context, tell } = question
  const row = findTask(question, words)
  if (!row) {
    return yield say(
      tell(
        `I couldn't find a task called “${words}”. Its key, such as PD-4, always works.`,
        `Tôi không tìm thấy công việc nào tên “${words}”. Bạn có thể dùng mã công việc, ví dụ PD-4.`,
      ),
    )
  }
  // Statuses belong to teams, so the completed one must come from the task's own team. The team is
  // assumed to have one: without it, reading `status.id` throws and the answer fails.
  const status = context.data.taskStatuses.find(
    ({ team_id, category }) => team_id === row.team_id && category === 'completed',
  )!
  const body = { status_id: status.id }
  const refusal = yield runTool(
    'update_task',
    { task_id: row.id, ...body },
    {
      doing: tell(`Updating “${row.title}”`, `Đang cập nhật “${row.title}”`),
      done: tell(`Set the status to ${status.name}`, `Đã đổi trạng thái thành ${status.name}`),
    },
    async () => void (await taskHandlers.updateTask(callAs<'updateTask'>(context, { task_id: row.id }, body))),
  )
  if (refusal) return yield refuse(question)
  const task = linkTask(question, viewTask(context, row))
  yield say(tell(`${task} is **${status.name}** now.`, `${task} hiện ở trạng thái **${status.name}**.`))
}

export function* createContact(question: Question, name: string): Plan {
  const { context, thread, tell, path } = question
  // A contact made in a thread about an entity is linked to that entity; elsewhere the list is
  // empty.
  const linked_entity_ids = thread.entity_id ? [thread.entity_id] : []
  let id: string | undefined
  const refusal = yield runTool(
    'create_contact',
    { name, linked_entity_ids },
    { doing: tell('Adding a contact', 'Đang thêm liên hệ'), done: tell(`Added ${name}`, `Đã thêm ${name}`) },
    async () => {
      // The id exists only once the handler is done, so the link is built after the step. If the
      // answer was stopped, `id` stays undefined, but the reply using it is never written.
      const call = callAs<'createContact'>(context, {}, { name, linked_entity_ids })
      id = (await directoryHandlers.createContact(call)).id
    },
  )
  if (refusal) return yield refuse(question)
  const link = `[${name}](${path(`contacts/${id}`)})`
  yield say(
    tell(
      `${link} is among your contacts now. Send \`/autofill\` on that page and I'll look up what's missing.`,
      `${link} đã có trong danh bạ. Gửi \`/autofill\` trên trang đó và tôi sẽ tìm thông tin còn thiếu.`,
    ),
  )
}

export function* updateProject(question: Question, project: ProjectRow, content: string): Plan {
  const { context, tell, path } = question
  // The health is `on_track` whatever the content says, and the reply names it so that the user
  // notices. The tool call shown in the chat carries the project and health, while the handler
  // also gets the content.
  const body = { health: 'on_track' as const, content: { body: content, attachments: [] } }
  const refusal = yield runTool(
    'create_project_update',
    { project_id: project.id, health: body.health },
    {
      doing: tell('Posting a project update', 'Đang đăng cập nhật dự án'),
      done: tell(`Posted an update on ${project.name}`, `Đã đăng cập nhật cho ${project.name}`),
    },
    async () =>
      void (await projectUpdateHandlers.createProjectUpdate(
        callAs<'createProjectUpdate'>(context, { project_id: project.id }, body),
      )),
  )
  if (refusal) return yield refuse(question)
  const link = `[${project.name}](${path(`projects/${project.id}`)})`
  yield say(
    tell(`${link} has its update, marked **on track**.`, `${link} đã có cập nhật, tình trạng **đúng tiến độ**.`),
  )
}

export function* writeDocument(question: Question, subject: string): Plan {
  const { context, tell } = question
  // Shortened like a task's title: “the new intake form.” gives “The new intake form”, and an
  // empty subject gives the default.
  const title = capitalize(subject.replace(/[.!…\s]+$/, '')) || tell('Notes', 'Ghi chú')
  yield think(
    tell('Planning the document', 'Đang lên dàn ý'),
    tell(
      `The reader wants to know why, what and who. Three short sections are enough for “${title}”.`,
      `Người đọc cần biết lý do, nội dung và người phụ trách. Ba phần ngắn là đủ cho “${title}”.`,
    ),
  )
  yield {
    type: 'write',
    // Runs when the writer reaches the act, not when the plan yields it. Whatever it throws, a
    // refusal included, fails the answer, because the plan isn't told.
    write() {
      const file = libraryHandlers.createDoc(callAs<'createDoc'>(context, {}, { location: { type: 'workspace' } }))
      // `createDoc` is given only a location, so title and text are set on the stored row
      // afterwards. This relies on the row being in `data.files` as soon as the call returns, with
      // no await.
      const row = byId(context.data.files, file.id)!
      const text = tell(
        `## Why\n\n${title} has come up in three meetings, each time without a decision.\n\n## What we propose\n\n- Start with one clinic\n- Look at the numbers after two weeks\n\n## Who\n\n- [ ] ${context.user.name} collects the open questions`,
        `## Lý do\n\n${title} đã được nhắc đến trong ba cuộc họp mà chưa có quyết định.\n\n## Đề xuất\n\n- Bắt đầu với một phòng khám\n- Xem lại số liệu sau hai tuần\n\n## Phụ trách\n\n- [ ] ${context.user.name} tổng hợp các câu hỏi còn mở`,
      )
      Object.assign(row, { title, text })
      // The view is made after the row is filled, so the `file-written` event shows the final
      // title.
      return viewFile(context, row)
    },
  }
  yield say(
    tell(
      `I've written a first draft with three sections: why, what we propose, and who does what. Everyone in the workspace can edit it.`,
      `Tôi đã viết bản nháp gồm ba phần: lý do, đề xuất và người phụ trách. Mọi người trong không gian làm việc đều có thể chỉnh sửa.`,
    ),
  )
}
