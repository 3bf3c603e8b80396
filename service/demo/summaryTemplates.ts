/*
 * Keeps the summary templates of the demo as short texts and turns them into rows. `fromText`
 * splits a text into a title and its sections, and `make` adds the id, the workspace, the date and
 * the fields that differ between the two lists. `createSummaryTemplates` runs both lists through
 * `make`, the team's own first and the recommended ones after them. The entries are tuples, so the
 * order of their parts has to match the destructuring at the end. Dates come from an entry's place
 * in its list, so moving an entry also changes its age.
 */
import type { Language, SummaryTemplateCategory } from '~/api/records.ts'
import type { SummaryTemplateRow } from '../data.ts'
import type { Clock } from './clock.ts'
import { slug } from './year/names.ts'

/** A title, and what each section covers, one a line. */
type Text = string

const fromText = (text: Text) => {
  // The texts are template literals, so their later lines carry the indentation of the source,
  // which `trim` removes. Blank lines aren't skipped: one at the end would become a section with
  // an empty name and no prompt. That is why each closing backtick stands right after the last
  // sentence.
  const [title, ...lines] = text.split('\n').map((line) => line.trim())
  // A text that is only a title leaves `lines` empty and gives an empty list of sections, not an
  // error.
  const sections = lines.map((line) => {
    // A section line needs `: ` exactly once. Only the first two parts are taken, so whatever
    // follows a second `: ` would be dropped from the prompt, and a line without one would leave
    // `prompt` undefined. The cast tells the compiler that there are two parts but checks nothing
    // at run time. `transcribe` differs here: it cuts at the first `: ` and keeps all the rest.
    const [name, prompt] = line.split(': ') as [string, string]
    return { title: name, prompt }
  })
  // `split` gives at least one part even for an empty text, so `title` is always a string; the `!`
  // only tells the compiler so.
  return { title: title!, sections }
}

/** What every workspace starts with. */
const RECOMMENDED: [SummaryTemplateCategory, Language, Text][] = [
  [
    'team',
    'en',
    `Weekly team meeting
     Overview: What the meeting was about, in two or three sentences.
     Updates: What each person reported, one bullet point a person.
     Decisions: What was decided, and why.
     Next steps: Who does what until when.`,
  ],
  [
    'team',
    'en',
    `One-on-one
     What is on their mind: What the person brought up, in their own words where it matters.
     Feedback: Feedback that was given, in both directions.
     Growth: Goals and what helps to reach them.
     Agreed: What both have promised.`,
  ],
  [
    'team',
    'en',
    `Retrospective
     What went well: What the team wants to keep.
     What didn't: What got in the way, without naming who.
     Experiments: What the team tries next, and how it will know whether it works.`,
  ],
  [
    'team',
    'en',
    `Project kick-off
     Goal: What the project is for, in one sentence.
     Scope: What belongs to it, and what doesn't.
     People: Who does what.
     Dates: Milestones and deadlines.`,
  ],
  [
    'team',
    'en',
    `Brainstorming
     Question: What the group was looking for.
     Ideas: All ideas, grouped. Leave none out.
     Favourites: The ones that people came back to.`,
  ],
  [
    'engineering',
    'en',
    `Incident review
     What happened: A timeline with times, from the first sign to the end.
     Impact: Who was affected, how and for how long.
     Causes: What led to it. Describe systems, not people.
     Follow-ups: What will be changed so that it doesn't happen again, with owners.`,
  ],
  [
    'engineering',
    'en',
    `Design review
     Proposal: What is to be built and which problem it solves.
     Alternatives: What else was considered, and why it was put aside.
     Risks: Open questions, and what could go wrong.
     Outcome: Whether it goes ahead, and with which changes.`,
  ],
  [
    'engineering',
    'en',
    `Sprint planning
     Goal: What the sprint should achieve.
     Tasks: What was taken in, with estimates.
     Left out: What was moved to later, and why.`,
  ],
  [
    'commercial',
    'en',
    `Discovery call
     Company: Size, business and the people on the call.
     Needs: What they want to solve, with quotes.
     Current tools: What they use today and what bothers them about it.
     Budget and timing: Numbers, dates and who decides.
     Next steps: What each side does next.`,
  ],
  [
    'commercial',
    'en',
    `Customer check-in
     Health: How they feel about the product, and why.
     Requests: What they asked for, by how much it matters to them.
     Risks: Anything that may keep them from renewing.
     Next steps: What we have promised.`,
  ],
  [
    'commercial',
    'en',
    `Product demo
     Shown: The parts of the product that were shown.
     Reactions: What they liked, and where they were lost.
     Questions: Questions with our answers. Mark those that are still open.`,
  ],
  [
    'commercial',
    'en',
    `Contract negotiation
     Positions: What each side asks for.
     Agreed: Points that are settled.
     Open: Points that aren't, with who moves next.`,
  ],
  [
    'leadership',
    'en',
    `Board meeting
     Results: The numbers that were shown, against the plan.
     Discussion: The main points of each topic.
     Resolutions: What was resolved, and how each member voted.
     Actions: Who reports back on what, and when.`,
  ],
  [
    'leadership',
    'en',
    `Strategy session
     Situation: Where the company stands.
     Options: The paths that were discussed, with what speaks for and against them.
     Direction: What was chosen.`,
  ],
  [
    'recruiting',
    'en',
    `Interview
     Background: Experience that matters for the role.
     Strengths: What spoke for the candidate, with examples from the conversation.
     Concerns: What stayed open or spoke against them.
     Their questions: What the candidate wanted to know.`,
  ],
  [
    'recruiting',
    'en',
    `Reference call
     Relation: How the two have worked together, and for how long.
     Praise: What the person does especially well.
     Advice: How to work well with them.`,
  ],
  [
    'venture_capital',
    'en',
    `Founder pitch
     Problem and product: What the company does, in plain words.
     Market: Size, competitors and why now.
     Traction: Revenue, users and growth, as they were told.
     Terms: Round, valuation and use of the money.`,
  ],
  [
    'finance',
    'en',
    `Budget review
     Plan and actuals: Where spending differs from the plan, and by how much.
     Reasons: What explains the differences.
     Changes: What is moved, cut or added.`,
  ],
  [
    'finance',
    'en',
    `Investor update call
     Numbers: The figures that were given.
     Questions: What investors asked, and what was answered.`,
  ],
  [
    'consulting',
    'en',
    `Client workshop
     Goals: What the client wants to have at the end.
     Findings: What came up, grouped by topic.
     Recommendations: What was recommended, and how the client took it.
     Next steps: Deliverables with dates.`,
  ],
  [
    'healthcare',
    'en',
    `Clinic onboarding
     Clinic: Name, number of rooms and practitioners, opening hours.
     Today's way of working: How appointments are made now.
     Wishes: What the reception asked for.
     Training: Who was shown what, and what is still to be shown.`,
  ],
  [
    'legal',
    'en',
    `Client consultation
     Facts: What happened, in order of time.
     Questions: What the client wants to know.
     Advice: What was advised. Mark what still has to be checked.
     Deadlines: Every date that was mentioned.`,
  ],
  [
    'real_estate',
    'en',
    `Property viewing
     Property: Address, size, price and state.
     Impressions: What the clients liked and disliked.
     Next steps: Second viewing, offer or further search.`,
  ],
  [
    'education',
    'en',
    `Lecture notes
     Topic: What the lecture was about.
     Key ideas: The main ideas, each with its example.
     Terms: New terms with their definitions.
     Questions: What was asked, and the answers.`,
  ],
  [
    'education',
    'en',
    `Parent meeting
     Student: Name, class and occasion.
     Progress: What goes well, and what needs help.
     Agreed: What home and school will each do.`,
  ],
  [
    'construction',
    'en',
    `Site meeting
     Progress: What has been finished since the last meeting.
     Delays: What is late, and why.
     Safety: Incidents and instructions.
     Tasks: Who does what until the next meeting.`,
  ],
  [
    'team',
    'vi',
    `Họp nhóm hằng tuần
     Tóm tắt: Nội dung chính của buổi họp trong hai, ba câu.
     Cập nhật: Mỗi người đã báo cáo những gì.
     Quyết định: Đã quyết định điều gì và vì sao.
     Việc cần làm: Ai làm gì, khi nào xong.`,
  ],
  [
    'commercial',
    'vi',
    `Gặp khách hàng lần đầu
     Khách hàng: Quy mô, lĩnh vực và những người tham dự.
     Nhu cầu: Họ muốn giải quyết điều gì.
     Bước tiếp theo: Mỗi bên sẽ làm gì.`,
  ],
  [
    'recruiting',
    'vi',
    `Phỏng vấn ứng viên
     Kinh nghiệm: Những gì liên quan đến vị trí.
     Điểm mạnh: Kèm ví dụ trong buổi trò chuyện.
     Điểm cần cân nhắc: Những gì còn chưa rõ.`,
  ],
  [
    'healthcare',
    'vi',
    `Đào tạo phòng khám
     Phòng khám: Tên, số phòng và giờ làm việc.
     Đã hướng dẫn: Những phần lễ tân đã được xem.
     Câu hỏi: Lễ tân đã hỏi gì và câu trả lời.`,
  ],
  [
    'construction',
    'vi',
    `Giao ban công trường
     Tiến độ: Những hạng mục đã xong.
     Chậm trễ: Việc nào trễ và lý do.
     An toàn: Sự cố và nhắc nhở.`,
  ],
]

/**
 * The order of the parts is what `createSummaryTemplates` relies on when it takes an entry apart.
 * The author ends up as `user_id`. A `null` category is allowed and reaches the row as it is, as
 * with `Notes to myself` and `Usability test`; recommended entries can't have one. Visibility is
 * looked up from the row type, so a change there shows up here at compile time.
 */
type Own = [author: string, SummaryTemplateRow['visibility'], SummaryTemplateCategory | null, Language, Text]

/** What the team has written for itself. */
const OWN: Own[] = [
  [
    'linh',
    'workspace',
    'healthcare',
    'en',
    `Clinic feedback round
     In one sentence: What this clinic needs most, in one sentence.
     What works: What the clinic likes, with the name of who said it.
     What doesn't: Problems, with how often they happen. Quote the reception where you can.
     For the roadmap: Requests that other clinics have made too.
     Promised: What we said we would do, and until when.`,
  ],
  [
    'linh',
    'private',
    null,
    'en',
    `Notes to myself
     Remember: Small things that people mentioned about themselves.
     Follow up: What I should ask about next time.`,
  ],
  [
    'linh',
    'workspace',
    'team',
    'en',
    `Product review
     Shown: What was shown, and by whom.
     Reactions: What people said, grouped by topic.
     Changes: What changes because of it.`,
  ],
  [
    'linh',
    'global',
    'commercial',
    'en',
    `Renewal call
     Contract: End date, number of seats and price.
     Mood: Whether they want to stay, and what it depends on.
     Wishes: What would make them take more.
     Next steps: Who sends what.`,
  ],
  [
    'marcus',
    'workspace',
    'engineering',
    'en',
    `Stand-up
     Blocked: Who is blocked, by what, and who can help.
     Today: What each person works on.`,
  ],
  [
    'marcus',
    'workspace',
    'engineering',
    'en',
    `Release go or no-go
     Open faults: Faults that are still open, the worst first.
     Decision: Go or no-go, and under which conditions.
     After the release: What is watched, and by whom.`,
  ],
  [
    'marcus',
    'private',
    'leadership',
    'en',
    `Salary talk
     Wishes: What the person asked for.
     Answer: What I said.`,
  ],
  [
    'aisha',
    'workspace',
    null,
    'en',
    `Usability test
     Person: Role, experience and device.
     Tasks: For each task, whether it was finished and where the person hesitated.
     Quotes: Sentences that the whole team should read.`,
  ],
  [
    'chau',
    'workspace',
    'commercial',
    'en',
    `Support escalation
     Problem: What the clinic sees, and since when.
     Tried so far: What has been tried.
     Promised: When they hear from us again.`,
  ],
  [
    'han',
    'workspace',
    'healthcare',
    'vi',
    `Đào tạo lễ tân
     Người tham dự: Tên và vai trò.
     Đã học: Những thao tác lễ tân đã tự làm được.
     Cần ôn lại: Những phần còn lúng túng.
     Hẹn gặp lại: Ngày giờ của buổi tiếp theo.`,
  ],
  [
    'wilhelmina',
    'workspace',
    'legal',
    'en',
    `Data protection call with a partner clinic whose lawyers want every single retention period in writing
     Questions: What their lawyers asked.
     Retention: Each kind of data with its period.
     Open: What we still owe them in writing.`,
  ],
  [
    'jo',
    'workspace',
    'finance',
    'en',
    `Monthly numbers
     Revenue: Revenue and what moved it.
     Churn: Which clinics left, and why.
     Next month: What we expect.`,
  ],
]

/**
 * Gives the 12 templates of the team and then the 31 recommended ones, 43 rows in all, each in the
 * workspace `senna`. Nothing is kept between calls; the dates depend only on the clock that is
 * passed in and on the place of each entry.
 */
export function createSummaryTemplates(at: Clock): SummaryTemplateRow[] {
  // These are the columns that can't be read from the text and that the two lists fill
  // differently. Taking them from the row type with `Pick` keeps them in step with it.
  type Fields = Pick<SummaryTemplateRow, 'user_id' | 'visibility' | 'category' | 'language' | 'is_recommended'>
  // `day` is an offset for the clock, negative for the past. It is passed without a time of day,
  // unlike the starts in `createRecordings`.
  const make = (text: Text, day: number, fields: Fields): SummaryTemplateRow => {
    const { title, sections } = fromText(text)
    // The id is made from the title, so titles must still differ after `slug` and the cut to 40
    // characters, across both lists, or two rows would share an id. With its prefix of 9
    // characters an id has at most 49. The cut matters for the long title about data protection;
    // the row itself keeps that title in full. Rewording a title gives the template a new id, so
    // anything that refers to the old one has to change as well.
    return {
      id: `template-${slug(title).slice(0, 40)}`,
      workspace_id: 'senna',
      title,
      sections,
      created_at: at(day),
      ...fields,
    }
  }
  // The team's templates lie nine days apart: the first is from day -20, the second from day -29
  // and the twelfth from day -119. The recommended ones lie one day apart, from day -400 to day
  // -430, so each of them is older than any of the team's. `is_recommended` tells the two lists
  // apart and visibility doesn't: `Renewal call` is `global` too, but belongs to the team.
  return [
    ...OWN.map(([user_id, visibility, category, language, text], index) =>
      make(text, -20 - 9 * index, { user_id, visibility, category, language, is_recommended: false }),
    ),
    ...RECOMMENDED.map(([category, language, text], index) =>
      make(text, -400 - index, { user_id: 'tavrin', visibility: 'global', category, language, is_recommended: true }),
    ),
  ]
}
