/*
 * Builds Linh's demo chats as two flat lists, threads and messages. One local helper, `chat`,
 * turns a short script into linked message rows and a thread that points at the last of them, and
 * every conversation passes through it. It is also handed to `createEarlierChats`, so older chats
 * land in the same lists. Attachments, files and scopes are named by the ids of other demo
 * records.
 */
import type { MessagePart, ToolCall } from '~/api/records.ts'
import type { ChatData, ChatMessageRow, ThreadRow } from '../data.ts'
import type { Clock } from './clock.ts'
import { createEarlierChats, type AddChat } from './year/chats.ts'

const text = (value: string): MessagePart => ({ type: 'text', text: value })

/**
 * The id joins the name and the length of the label: "Read 3 recordings" has 17 characters, which
 * gives `search_recordings-17`. Two calls of one tool with equally long labels would get the same
 * id, so vary them within a chat.
 */
const tool = (name: string, label: string, status = 'completed', args: ToolCall['args'] = {}): MessagePart => ({
  type: 'tool',
  tool_call_id: `${name}-${label.length}`,
  call: { type: 'function', name, args },
  label,
  result: { status },
})

/**
 * The chat about sources picks these by index for its citations and quotes, so reordering them
 * changes what is cited.
 */
const PAGES = [
  {
    url: 'https://www.physio.example/no-shows',
    title: 'Why patients miss appointments, and what helps',
    page_age: null,
  },
  {
    url: 'https://health-policy.example/reminders',
    title: 'Text reminders: a review of 29 studies',
    page_age: '1 year ago',
  },
  { url: 'https://clinicdesk.example/blog/two-reminders', title: null, page_age: '3 weeks ago' },
]

/**
 * Written out because `tool` makes calls of type `function` whose result holds just a status,
 * while this one nests the found pages in its result.
 */
const search: MessagePart = {
  type: 'tool',
  tool_call_id: 'search-1',
  call: { type: 'web_search', name: 'web_search', args: { query: 'appointment reminders' } },
  label: 'Searched the web for “appointment reminders”',
  result: { status: 'completed', result: { type: 'web_search', sources: PAGES } },
}

/**
 * `btoa` throws on characters beyond Latin-1, so the drawing must stay free of, say, Vietnamese
 * letters.
 */
const SKETCH = btoa(
  '<svg xmlns="http://www.w3.org/2000/svg" width="480" height="200"><rect width="480" height="200" fill="#e5f2ef"/><path d="M40 160V90h60v70M130 160V60h60v100M220 160V110h60v50M310 160V40h60v120" fill="#2f6f73"/></svg>',
)

/** Linh's chats: every state that one can be in, and a year of ordinary ones. */
export function createChat(at: Clock): ChatData {
  // `chat` appends to both lists in place, so their order is the order of the calls below.
  const threads: ThreadRow[] = []
  const chatMessages: ChatMessageRow[] = []

  // A message is a pair of its content, either plain text or ready parts, and optional fields of
  // its own. `fields` does the same for the thread. Both are spread last and override the
  // defaults.
  const chat: AddChat = (id, title, time, messages, fields = {}) => {
    const rows = messages.map(([content, own], index): ChatMessageRow => {
      // Speakers alternate, beginning with the user, so a script needs `author_role` only where it
      // departs from that.
      const author_role = own?.author_role ?? (index % 2 === 0 ? 'user' : 'assistant')
      // Ids count from 1 while `index` counts from 0, so `index` is the number of the message
      // before: the third message, with index 2, gets the parent that ends in `-2`. The first one
      // has none.
      return {
        id: `${id}-${index + 1}`,
        thread_id: id,
        parent_id: index === 0 ? null : `${id}-${index}`,
        author_role,
        status: 'completed',
        content: typeof content === 'string' ? [text(content)] : content,
        actions: [],
        attachments: [],
        file_ids: [],
        created_at: time,
        ...own,
      }
    })
    chatMessages.push(...rows)
    // The last message is the current one, or null for a script without messages. Every message
    // and the thread share one time.
    threads.push({
      id,
      workspace_id: 'senna',
      user_id: 'linh',
      title,
      current_message_id: rows.at(-1)?.id ?? null,
      task_id: null,
      project_id: null,
      entity_id: null,
      updated_at: time,
      ...fields,
    })
  }

  chat('thread-1', 'Questions for Praxis Nord', at(-1, '09:12'), [
    ['What should I ask Praxis Nord before the pilot?'],
    [
      [
        { type: 'reasoning', text: 'The renewal call and two tasks mention them.', label: null },
        tool('search_recordings', 'Read 3 recordings'),
        tool('search_tasks', 'Looked at 2 tasks'),
        text(
          'Three things are still open:\n\n1. **Opening hours**: do both locations share one calendar?\n2. **Languages**: who answers in English?\n3. **Reminders**: SMS only, or Zalo too?\n\nThe first one decides how we import their patients.',
        ),
      ],
    ],
    ['And who talks to them?'],
    ['Greta Lindqvist is your contact there. You spoke last in the *renewal call*.'],
  ])

  // Each `end_index` is the offset just after the sentence it supports: 56 after "a third.", 112
  // after "little more." and 141 at the end of the text. Rewording the answer means counting them
  // again.
  chat('thread-sources', 'Do reminders help?', at(-1, '15:30'), [
    ['How much do text reminders help against no-shows?'],
    [
      [
        search,
        {
          type: 'text',
          text: 'Text reminders cut missed appointments by about a third. A second one on the morning itself helps a little more.\n\nFirst visits gain the most.',
          citations: [
            {
              source: PAGES[1]!.url,
              title: PAGES[1]!.title,
              cited_text: 'Across 29 studies missed appointments fell by 34%.',
              end_index: 56,
            },
            { source: PAGES[2]!.url, title: null, end_index: 112 },
            { source: PAGES[1]!.url, title: PAGES[1]!.title, end_index: 141 },
          ],
        },
      ],
    ],
    ['What did we say about that ourselves?'],
    [
      [
        text('In the kick-off you agreed on this:'),
        {
          type: 'source',
          source: 'recording:portal-kickoff',
          title: 'Patient portal kick-off',
          content: [text('Reminders follow two weeks later, by SMS and Zalo. No e-mail.')],
        },
        {
          type: 'source',
          source: PAGES[0]!.url,
          title: '',
          content: [text('> A reminder that lets people *move* the appointment is worth two that don’t.')],
        },
      ],
    ],
  ])

  // A null parent makes messages 3 and 5 further beginnings beside message 1, so the thread holds
  // three versions of the question. Each answer still hangs on the message before it, and the last
  // version is the current one.
  chat('thread-versions', 'Reminder wording', at(0, '07:50'), [
    ['Write a reminder for tomorrow’s appointment'],
    ['“Hello Mr. Bình, see you tomorrow at 9:30 at An Bình.”'],
    ['Write a reminder for tomorrow’s appointment, friendlier', { parent_id: null }],
    ['“Good morning Mr. Bình! We’re looking forward to seeing you tomorrow at 9:30. 👋”'],
    ['Write a reminder for tomorrow’s appointment, in Vietnamese', { parent_id: null }],
    ['“Chào anh Bình, hẹn gặp anh lúc 9:30 sáng mai tại phòng khám An Bình.”'],
  ])

  // The first three ids come from `attachments.ts`. The width and height given for the drawing
  // repeat those inside the SVG.
  chat('thread-attachments', 'The first sketch', at(-2, '11:05'), [
    [
      'What do you think of these?',
      {
        attachments: [
          { type: 'attachment', id: 'file-sketch' },
          { type: 'attachment', id: 'file-languages' },
          { type: 'attachment', id: 'file-budget' },
          { type: 'recording', id: 'portal-kickoff' },
          { type: 'recording', id: 'deleted-recording' },
        ],
      },
    ],
    [
      [
        text('The sketch is clear. I’d make the button wider, and show how busy each hour is:'),
        { type: 'image', data: SKETCH, mime_type: 'image/svg+xml', width: 480, height: 200 },
      ],
    ],
    ['Write that down for the team'],
    [
      [tool('write_doc', 'Wrote a document'), text('Here it is. Everyone at Senna can edit it.')],
      { file_ids: ['doc-portal-brief'] },
    ],
  ])

  // Failure is set twice, since the argument of `tool` marks only the call; without its own status
  // the message would count as completed.
  chat('thread-failed', 'Numbers of last quarter', at(-3, '16:40'), [
    ['Compare the no-shows of last quarter with the one before'],
    [[tool('search_tasks', 'Couldn’t read the report', 'failed')], { status: 'failed' }],
  ])
  // The empty list is content too: it is kept as it is, so the pending answer has no parts, not
  // even an empty text.
  chat('thread-running', 'Plan for the pilot', at(0, '08:05'), [
    ['What is overdue right now?'],
    [
      [{ type: 'reasoning', text: 'Due dates first, then who is on holiday.', label: 'Reading the tasks' }],
      { status: 'running' },
    ],
    ['And what is due this week?'],
    [[], { status: 'pending' }],
  ])

  const summary = 'The clinic wants to start in March, with two receptionists.'
  // Makes a chat of one question and one answer that differs only in title, day and scope. The
  // scope replaces one of the thread's null ids.
  const about = (id: string, title: string, day: number, scope: Partial<ThreadRow>) =>
    chat(id, title, at(day, '10:20'), [['What matters here?'], [summary]], scope)
  about('thread-task', 'Reminder texts', -2, { task_id: 'pd-1' })
  about('thread-project', 'Portal: what comes next', -4, { project_id: 'portal' })
  about('thread-recording', 'Kick-off, in short', -5, { entity_id: 'portal-kickoff' })
  about('thread-contact', 'Before I call Greta', -6, { entity_id: 'greta' })
  about('thread-company', 'Phòng khám An Bình', -8, { entity_id: 'an-binh' })
  about('thread-file', 'Shorten the brief', -9, { entity_id: 'doc-portal-brief' })
  about('thread-gone', 'A clinic that left', -13, { entity_id: 'deleted-company' })
  // Besides the project this also sets `is_closed`, a field that the defaults leave out.
  about('thread-closed', 'Onboarding, archived', -16, { project_id: 'onboarding', is_closed: true })

  // Runs last, so whatever it adds through `chat` stands behind the chats above in both lists.
  createEarlierChats(at, chat)
  return { threads, chatMessages }
}
