/*
 * Fills a year with chat threads by handing each one to the callback chat, which the caller
 * supplies; nothing is returned. The texts come from two fixed lists, and numberFor and choose
 * pick from them by index, so each start gives the same threads. First come 56 short threads, then
 * one of 300 messages.
 */
import type { MessagePart } from '~/api/records.ts'
import type { ChatMessageRow, ThreadRow } from '../../data.ts'
import type { Clock } from '../clock.ts'
import { choose, numberFor, times } from './choose.ts'

/** Adds a thread. Each message follows the one before it, unless it names another. */
export type AddChat = (
  id: string,
  title: string,
  time: string,
  messages: [content: MessagePart[] | string, fields?: Partial<Omit<ChatMessageRow, 'id' | 'content'>>][],
  fields?: Partial<ThreadRow>,
) => void

/**
 * Fewer conversations than threads, so titles and texts come back several times; the numbered
 * thread id tells them apart.
 */
const CHATS: [title: string, question: string, answer: string][] = [
  [
    'Agenda for Monday',
    'Draft an agenda for Monday',
    '1. Pilot clinics\n2. Open questions from support\n3. Who is away',
  ],
  [
    'Holidays in Tết week',
    'Which clinics close during Tết?',
    'All eleven in Hồ Chí Minh City, from the 27th on. Praxis Nord stays open.',
  ],
  [
    'Shorter error texts',
    'Make this shorter: “The operation could not be completed.”',
    '“That didn’t work. Try again.”',
  ],
  [
    'Họp với phòng khám Hoa Sen',
    'Tóm tắt buổi họp với Hoa Sen',
    'Phòng khám muốn **hai lịch riêng** cho hai tầng và bắt đầu vào tháng sau.',
  ],
  [
    'Import of patients',
    'What does the import need?',
    '| Column | Needed |\n| --- | --- |\n| Name | yes |\n| Phone | yes |\n| Birthday | no |',
  ],
  [
    'Interview questions',
    'Five questions for a support interview',
    '- What did you explain last?\n- When did you say no?\n- What would you ask us?',
  ],
  [
    'A date format',
    'How do I parse “05/04” in TypeScript?',
    "Say which one is the month:\n\n```ts\nconst [day, month] = text.split('/').map(Number)\n```",
  ],
  [
    'Câu trả lời cho khách',
    'Viết lời xin lỗi vì tin nhắn gửi hai lần',
    '“Chúng tôi xin lỗi vì đã gửi nhắc lịch hai lần. Lịch hẹn của anh chị không thay đổi.”',
  ],
  [
    'Names for the feature',
    'Names for a list of missed appointments',
    '“Missed”, “To call back”, or simply “Yesterday”.',
  ],
  [
    'Travel to Hà Nội',
    'What do I need for the visit in Hà Nội?',
    'The contract, two tablets, and the price list in Vietnamese.',
  ],
]

/**
 * These have to fit after any conversation above, whatever its subject or language. The long
 * thread uses just the answers, as extra paragraphs.
 */
const MORE: [question: string, answer: string][] = [
  ['And in one sentence?', 'Start small, look at the numbers, then decide.'],
  ['Who should know?', 'Marcus and Hân. Both asked about it this week.'],
  ['Is there a risk?', 'One: the reception learns two things at once. **Train them first.**'],
  ['Thanks! What next?', 'Nothing until Thursday. I’d write to the clinic then.'],
]

/** Ordinary questions of a year, and one conversation that never ended. */
export function createEarlierChats(at: Clock, chat: AddChat): void {
  // The inner function hands back its own place, so this walks over 0 to 55.
  for (const index of times(56, (place) => place)) {
    // The last argument is a question number. Each pick here has its own, 11 to 16, so that the
    // choice of a follow-up isn't tied to the choice of the conversation.
    const [title, question, answer] = choose(CHATS, index, 11)
    // None, one or two follow-ups. flat turns the pairs into a plain run of texts, so questions
    // and answers go on alternating.
    const more = times(numberFor(index, 12) % 3, (place) => choose(MORE, index + place, 13)).flat()
    // Steps of about six days back: index 0 is day -17 and index 55 is day -17 - 341 = -358. The
    // padding turns 9:15 into 09:15.
    const time = at(-17 - Math.round(index * 6.2), `${9 + (index % 8)}:15`.padStart(5, '0'))
    chat(
      `thread-earlier-${index + 1}`,
      title,
      time,
      [question, answer, ...more].map((text) => [text]),
    )
  }
  // Each round gives a question and one answer of two to four paragraphs, joined by blank lines.
  // After flat, questions stand at even places and answers at odd ones.
  const long = times(150, (index) => {
    const [, question, answer] = choose(CHATS, index, 14)
    const paragraphs = times(1 + (numberFor(index, 15) % 3), (place) => choose(MORE, index + place, 16)[1])
    return [question, [answer, ...paragraphs].join('\n\n')]
  }).flat()
  chat(
    'thread-long',
    'Everything about the portal',
    at(-7, '17:30'),
    long.map((text) => [text]),
  )
}
