/*
 * Gives the answers that need more than a look at the workspace's rows: a text with web citations,
 * a hint to switch on web search, and the filling in of a contact or company. Web answers draw on
 * the fixed `PAGES`, which both the search step and the citations use, so the numbers in a marked
 * text depend on that list's order. `autofill` works out the lacking fields first, writes them
 * through the directory's handlers inside a tool run, and words its last message by what that run
 * gives back.
 */
import type { Citation, WebSource } from '~/api/records.ts'
import type { CompanyRow, ContactRow } from '../data.ts'
import { directoryHandlers } from '../rest/directory.ts'
import { byId } from '../views/viewer.ts'
import { say, runTool, think, type Plan } from './acts.ts'
import { callAs, type Question } from './question.ts'

/** The stand-in's web: a few pages that could be about anything in this trade. */
const PAGES: WebSource[] = [
  {
    url: 'https://www.physio.example/no-shows',
    title: 'Why patients miss appointments, and what helps',
    page_age: '2 months ago',
  },
  {
    url: 'https://health-policy.example/reports/reminders',
    title: 'Text reminders in outpatient care: a review of 29 studies',
    page_age: '1 year ago',
  },
  {
    url: 'https://clinicdesk.example/blog/two-reminders',
    title: 'One reminder or two? What 140 clinics found',
    page_age: null,
  },
]

/**
 * The query appears in the arguments and the label but doesn't affect the result, which is the
 * same list of pages each time. `as const` keeps `type` and `name` as literal types.
 */
const searchWeb = ({ tell }: Question, query: string) =>
  ({
    type: 'use',
    call: { type: 'web_search', name: 'web_search', args: { query } },
    label: tell('Searching the web', 'Đang tìm trên web'),
    done: tell(`Searched the web for “${query}”`, `Đã tìm “${query}” trên web`),
    run: () => ({ type: 'web_search', sources: PAGES }),
  }) as const

/** Says a text in which “[n]” cites the page of that number. */
function cite(marked: string): ReturnType<typeof say> {
  // The group in the pattern makes `split` keep the markers as pieces of their own: “a third[2].
  // A” becomes “a third”, “[2]” and “. A”. Markers that name a page never enter `text`, so
  // `end_index` is a position in the text as it is shown.
  const citations: Citation[] = []
  let text = ''
  for (const piece of marked.split(/(\[\d\])/)) {
    // “[2]” gives index 1, the second page. Ordinary text gives index -1 and finds no page, so it
    // is appended; a marker without a page, such as “[9]”, stays in the text in the same way.
    const page = PAGES[Number(/^\[(\d)\]$/.exec(piece)?.[1] ?? 0) - 1]
    // The quote is what follows the last “. ” so far. In “[1][3]” nothing is added between the
    // markers, so both citations end at the same index.
    if (page)
      citations.push({
        source: page.url,
        title: page.title,
        cited_text: text.split('. ').at(-1),
        end_index: text.length,
      })
    else text += piece
  }
  return say(text, citations)
}

export function* answerFromWeb(question: Question): Plan {
  const { text, tell } = question
  yield think(
    tell('Thinking about the question', 'Đang suy nghĩ về câu hỏi'),
    tell(
      "Nothing in the workspace answers this by itself, so I'll look for something recent on the web.",
      'Không gian làm việc chưa có câu trả lời, nên tôi sẽ tìm thông tin gần đây trên web.',
    ),
  )
  // Only the first 80 characters become the query, which the step's label quotes in full.
  yield searchWeb(question, text.slice(0, 80))
  yield cite(
    tell(
      'Here is what I found.\n\nReminders by text message cut missed appointments by about a third[2]. A second one on the morning itself adds a little more[3], mostly for first visits[1][3].\n\n- Send the first reminder **two days** before\n- Let people *move* the appointment from the message\n- Leave out what the appointment is for\n\nShall I turn this into a task?',
      'Đây là những gì tôi tìm được.\n\nTin nhắn nhắc lịch giảm khoảng một phần ba số buổi hẹn bị lỡ[2]. Tin thứ hai vào sáng hôm đó giúp thêm một chút[3], chủ yếu với lần khám đầu[1][3].\n\n- Gửi tin đầu tiên trước **hai ngày**\n- Cho phép *đổi lịch* ngay từ tin nhắn\n- Không nêu lý do khám\n\nBạn có muốn tôi tạo công việc cho việc này không?',
    ),
  )
}

export function* answerWithoutWeb({ tell }: Question): Plan {
  yield say(
    tell(
      "I couldn't find that in your workspace. Switch on **Web search** in the message's options and ask again, or tell me which meeting, task or document it is about.",
      'Tôi không tìm thấy điều đó trong không gian làm việc. Hãy bật **Tìm kiếm web** trong tùy chọn của tin nhắn rồi hỏi lại, hoặc cho tôi biết cuộc họp, công việc hay tài liệu liên quan.',
    ),
  )
}

/** Fills in what a contact or company lacks, and leaves what someone has written. */
export function* autofill(question: Question): Plan {
  const { context, thread, tell } = question
  const { data } = context
  // The thread has one entity id, which may belong to a contact, a company or neither. A contact
  // wins, here and in each choice below.
  const contact = byId(data.contacts, thread.entity_id)
  const company = byId(data.companies, thread.entity_id)
  const row = contact ?? company
  if (!row) {
    return yield say(
      tell(
        'Open a contact or a company and send `/autofill` there: I fill in what it lacks.',
        'Hãy mở một liên hệ hoặc công ty rồi gửi `/autofill` ở đó: tôi sẽ điền thông tin còn thiếu.',
      ),
    )
  }
  // The search is a step to be shown: its pages don't feed into `missing`, which comes from the
  // fixed values further down.
  if (question.webSearch) yield searchWeb(question, row.name)
  // `company!` holds because `row` exists and there is no contact.
  const missing = contact ? missingOfContact(contact) : missingOfCompany(company!)
  // Ends the plan before the tool run, so that no empty update is sent.
  if (Object.keys(missing).length === 0) {
    return yield say(tell(`Nothing is missing at **${row.name}**.`, `**${row.name}** không thiếu thông tin nào.`))
  }
  // Turns the keys into words: `job_title` and `phone` become “job title, phone”.
  const names = Object.keys(missing).join(', ').replaceAll('_', ' ')
  // The plan gets the outcome of the run back from `yield`. A truthy one means that the update
  // didn't go through, and the last message depends on it.
  const refusal = yield runTool(
    contact ? 'update_contact' : 'update_company',
    { [contact ? 'contact_id' : 'company_id']: row.id, ...missing },
    { doing: tell('Filling in details', 'Đang điền thông tin'), done: tell(`Filled in ${names}`, `Đã điền: ${names}`) },
    async () => {
      // The update is a call made in the asker's context, not a direct change to the row. It is
      // awaited so that a failure rejects the run instead of getting lost.
      if (contact) {
        await directoryHandlers.updateContact(callAs<'updateContact'>(context, { contact_id: row.id }, missing))
      } else await directoryHandlers.updateCompany(callAs<'updateCompany'>(context, { company_id: row.id }, missing))
    },
  )
  yield say(
    refusal
      ? tell("You can't edit this one, so I left it as it is.", 'Bạn không có quyền chỉnh sửa nên tôi giữ nguyên.')
      : tell(`I added what was missing at **${row.name}**: ${names}.`, `Tôi đã bổ sung cho **${row.name}**: ${names}.`),
  )
}

/** What stands there already stays. */
const withoutKnown = <Fields extends object>(row: object, fields: Fields): Partial<Fields> =>
  Object.fromEntries(
    Object.entries(fields).filter(([key]) => !(row as Record<string, unknown>)[key]),
  ) as Partial<Fields>

/**
 * A field counts as lacking when its value is falsy, such as null. A contact that has only a phone
 * number gets the job title and the description, and keeps its number.
 */
const missingOfContact = (contact: ContactRow) =>
  withoutKnown(contact, {
    job_title: 'Practice manager',
    phone: '+84 28 5550 1420',
    description: 'Runs the front desk and decides on new software.',
  })

/**
 * The domain is derived from the id, so different companies get different ones.
 */
const missingOfCompany = (company: CompanyRow) =>
  withoutKnown(company, {
    domain: `${company.id}.example`,
    industry: 'healthcare' as const,
    description: 'A group of physiotherapy practices with a shared reception.',
  })
