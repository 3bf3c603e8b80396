/*
 * Chooses how a question is answered and gives back the plan for it. `planAnswer` looks for an
 * autofill action, then tries the patterns in order, then turns to attachments and last to a
 * general answer with or without the web. A plan is a generator, so its steps run only as the
 * answer's writer asks for them.
 */
import { say, type Plan } from './acts.ts'
import { completeTask, createContact, createTask, updateProject, writeDocument } from './changes.ts'
import type { Question } from './question.ts'
import {
  breakDownTasks,
  countOnTime,
  findInMeetings,
  findProject,
  findQuietProjects,
  listActionItems,
  listDueTasks,
  reportOnProject,
  summarizeMeeting,
} from './reports.ts'
import { answerFromWeb, answerWithoutWeb, autofill } from './web.ts'

/**
 * Order decides between rules that both fit, so commands tied to the start of the text come first.
 * “Create a task to list overdue invoices” also contains “overdue”, but the first rule takes it
 * and catches “list overdue invoices”.
 */
type Rule = [pattern: RegExp, answer: (question: Question, words: string) => Plan]

/** The first that fits answers, with what the pattern's group has caught. */
const RULES: Rule[] = [
  [/^(?:please )?(?:create|add|make) (?:me )?(?:a |an )?(?:new )?task(?: to| for|:)? ?(.*)$/i, createTask],
  [/^(?:hãy )?(?:tạo|thêm) (?:một )?(?:công việc|việc|task)(?: để|:)? ?(.*)$/i, createTask],
  [/^(?:please )?(?:mark|set|move) (.+?) (?:as|to) (?:done|complete[d]?)/i, completeTask],
  [/^(?:đánh dấu) (.+?) (?:là )?(?:đã )?(?:xong|hoàn thành)/i, completeTask],
  [/^(?:please )?(?:create|add) (?:a |an )?(?:new )?contact(?: for| named| called|:)? ?(.+)$/i, createContact],
  [
    /^(?:please )?(?:write|draft) (?:a |an |the )?(?:doc|document|brief|memo|notes?)(?: about| on| for|:)? ?(.*)$/i,
    writeDocument,
  ],
  [/^(?:hãy )?(?:viết|soạn) (?:một )?(?:tài liệu|ghi chú)(?: về|:)? ?(.*)$/i, writeDocument],
  [/^(?:please )?post (?:an |a |the )?(?:project )?update(?: on| for)? ([^:]*)/i, postUpdate],
  [/^(?:please )?(?:draw|sketch|paint|vẽ) ?(.*)$/i, draw],
  [/action items|việc cần làm/i, listActionItems],
  [/summar.*(?:meeting|call)|tóm tắt.*(?:họp|gọi)/i, summarizeMeeting],
  [/(?:decide|decision|discuss|talk|said|mention)\w*(?: about)? (.+?)[?.…]*$/i, findInMeetings],
  [/(?:quyết định gì về|thảo luận về|nói về|nhắc đến) (.+?)[?.…]*$/i, findInMeetings],
  [/overdue|quá hạn/i, (question) => listDueTasks(question, 'overdue')],
  [/\bdue\b|đến hạn/i, (question) => listDueTasks(question, 'soon')],
  [/by assignee|theo người/i, breakDownTasks],
  [/no recent update|chưa có cập nhật/i, findQuietProjects],
  [/on time|đúng hạn/i, countOnTime],
  [/(?:progress on|status of|tiến độ(?: của)?) (.+?)[?.…]*$/i, reportOnProject],
  [/status update|progress|cập nhật.*dự án|tiến độ/i, (question) => reportOnProject(question, '')],
  [/^(?:crash|fail)\b/i, fail],
]

/** Plain rules in place of a model: they read, change and write what the question asks for. */
export function planAnswer(question: Question): Plan {
  const { message, text, webSearch } = question
  if (message.actions.some(({ type }) => type === 'autofill')) return autofill(question)
  for (const [pattern, answer] of RULES) {
    const match = pattern.exec(text)
    // A pattern without a group, or whose group caught nothing, passes an empty string.
    if (match) return answer(question, match[1] ?? '')
  }
  // Attachments count only when no rule fits: “Summarize this meeting” with a recording attached
  // still goes to `summarizeMeeting`.
  if (message.attachments.length > 0) return readAttachments(question)
  return webSearch ? answerFromWeb(question) : answerWithoutWeb(question)
}

function* postUpdate(question: Question, words: string): Plan {
  const project = findProject(question, words)
  if (!project) return yield* answerWithoutWeb(question)
  // The rule's group stops at the colon, so the content is read from the full text: “Post an
  // update on Atlas: two clinics are live” gives the words “Atlas” and the content “two clinics
  // are live”. With nothing after a colon, a default sentence is posted.
  const content = /:\s*(.+)$/.exec(question.text)?.[1] ?? `**${project.name}** goes as planned.`
  return yield* updateProject(question, project, content)
}

function* readAttachments({ context, message, tell }: Question): Plan {
  // An attached id may belong to an attachment or a recording, so both are searched; one found in
  // neither is left out of the list.
  const names = message.attachments.flatMap(({ id }) => [
    ...context.data.attachments.filter((attachment) => attachment.id === id).map(({ name }) => name),
    ...context.data.recordings.filter((recording) => recording.id === id).map(({ title }) => title),
  ])
  const list = names.map((name) => `- ${name}`).join('\n')
  yield say(
    tell(
      `I've read what you attached:\n\n${list}\n\nWhat would you like to know about it?`,
      `Tôi đã đọc các mục bạn đính kèm:\n\n${list}\n\nBạn muốn biết điều gì?`,
    ),
  )
}

function* draw({ tell }: Question, subject: string): Plan {
  // The same subject always gets the same colours: “ab” sums to 97 + 98 = 195, and an empty
  // subject gives 0.
  const hue = [...subject].reduce((sum, letter) => sum + letter.codePointAt(0)!, 0) % 360
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="480" height="270"><rect width="480" height="270" fill="hsl(${hue} 60% 88%)"/><circle cx="350" cy="80" r="34" fill="hsl(${hue + 40} 80% 65%)"/><path d="M0 270 150 90l90 100 60-60 180 140z" fill="hsl(${hue} 35% 45%)"/></svg>`
  yield say(tell('Here is a first sketch:', 'Đây là bản phác thảo đầu tiên:'))
  // `btoa` throws on characters beyond Latin-1. The drawing contains none, as the subject only
  // enters it as a number.
  yield { type: 'show', image: { type: 'image', data: btoa(svg), mime_type: 'image/svg+xml', width: 480, height: 270 } }
}

/** For trying out what a failure looks like. */
function* fail({ tell }: Question): Plan {
  // Gives the answer some text before it fails, so the failure shows on a partly written message.
  yield say(tell('Let me look into that', 'Để tôi xem'))
  yield { type: 'fail' }
}
