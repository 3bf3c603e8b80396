/*
 * Carries out an answer's plan and publishes what comes of it. `answer` registers the answer,
 * subscribes the caller to its channel and starts an `AnswerWriter` once the earlier answers of
 * the thread have ended. The writer takes one act after another from the plan, performs it after a
 * delay, changes the message row and sends the matching event. A tool's refusal goes back into the
 * plan, which can then react to it. Stopping only sets a flag that the writer looks at between
 * steps.
 */
import type { ChatStreamEvent, Id, MessagePart, MessagePartDelta, ToolPart } from '~/api/records.ts'
import type { ChatMessageRow, ServiceData, ThreadRow } from '../data.ts'
import type { ServerEvent } from '../events.ts'
import type { Surroundings } from '../rest/handler.ts'
import { Refusal } from '../rest/refusal.ts'
import { viewMessage, viewThread } from '../views/chat.ts'
import type { Viewer } from '../views/viewer.ts'
import type { Act, Plan } from './acts.ts'

/** Between two pieces of a text, and until a tool has done its work. */
const PIECE_MS = 30
const TOOL_MS = 700
const THOUGHT_MS = 400

/**
 * One object shared by the registry and the writer: `stopAnswer` sets `stopped` on it, and later
 * answers of the thread wait for `ended`.
 */
interface Answering {
  stopped: boolean
  ended: Promise<void>
}

/** The answers under way. They end with the process; `resumeAnswers` goes on with what it left. */
const answersOf = new WeakMap<ServiceData, Map<Id, Answering>>()

function answersIn(data: ServiceData): Map<Id, Answering> {
  const known = answersOf.get(data) ?? new Map<Id, Answering>()
  answersOf.set(data, known)
  return known
}

type Context = Viewer & Surroundings

export interface Exchange {
  thread: ThreadRow
  question: ChatMessageRow
  answer: ChatMessageRow
  /** Made when the answer's turn has come. */
  plan: () => Plan
}

const channelOf = ({ id }: ChatMessageRow) => `chat/${id}`

/** Writes an answer piece by piece, whether anyone listens or not. */
class AnswerWriter {
  readonly #context: Context
  readonly #exchange: Exchange
  readonly #answering: Answering

  constructor(context: Context, exchange: Exchange, answering: Answering) {
    this.#context = context
    this.#exchange = exchange
    this.#answering = answering
  }

  async write(): Promise<void> {
    const { answer, plan } = this.#exchange
    // A row that is already `running` isn't announced again. An answer stopped while it waited
    // skips this too: its plan runs up to the first act, which is not performed, and it ends as
    // completed.
    if (answer.status === 'pending' && !this.#answering.stopped) {
      answer.status = 'running'
      this.#send({ type: 'message', message: viewMessage(this.#context, answer) })
    }
    let failed = false
    try {
      const acts = plan()
      let act = acts.next()
      while (!act.done && !this.#answering.stopped && !failed) {
        // A `fail` act leaves the plan where it is. Otherwise the plan resumes with the refusal,
        // or undefined if the step went well, and runs to its next act.
        if (act.value.type === 'fail') failed = true
        else act = acts.next(await this.#perform(act.value))
      }
    } catch (error) {
      // Anything thrown by the plan or by an act, other than a tool's `Refusal`, ends up here. The
      // parts written so far stay in the answer.
      console.error(error)
      failed = true
    }
    await this.#after(PIECE_MS, () => this.#end(failed))
  }

  /**
   * Status, date and title are set before the views are built, so that the last event carries
   * them. The channel ends after that event. A stopped answer counts as completed.
   */
  #end(failed: boolean): void {
    const { thread, question, answer } = this.#exchange
    answer.status = failed ? 'failed' : 'completed'
    thread.updated_at = new Date().toISOString()
    if (thread.title === '') thread.title = titleFrom(question)
    const new_messages = [question, answer].map((message) => viewMessage(this.#context, message))
    this.#send({ type: 'response', new_messages, thread: viewThread(this.#context, thread) })
    this.#context.events.end(channelOf(answer))
  }

  #send(data: ChatStreamEvent): void {
    this.#context.events.publish(channelOf(this.#exchange.answer), { data })
  }

  /** What it changes is stored. */
  #after(milliseconds: number, change: () => void | Promise<void>): Promise<void> {
    // Starting from a resolved promise turns a synchronous throw in `change` into a rejection.
    // Called directly, it would throw inside the timer and leave the awaiting writer hanging.
    return new Promise((resolve, reject) =>
      this.#context.later(milliseconds, () => Promise.resolve().then(change).then(resolve, reject)),
    )
  }

  async #perform(act: Exclude<Act, { type: 'fail' }>): Promise<Refusal['record'] | undefined> {
    const { answer } = this.#exchange
    switch (act.type) {
      case 'think':
        await this.#after(THOUGHT_MS, () => {})
        await this.#grow({ type: 'reasoning', text: '', label: act.label }, act.text)
        return undefined
      case 'say':
        await this.#grow({ type: 'text', text: '' }, act.text)
        // Citations wait until the text is written, since `#cite` attaches them to the last part.
        for (const citation of act.citations) this.#cite(citation)
        return undefined
      case 'show':
        await this.#after(TOOL_MS, () => void this.#add(act.image))
        return undefined
      case 'write':
        await this.#after(TOOL_MS, () => {
          const file = act.write()
          answer.file_ids.push(file.id)
          this.#send({ type: 'file-written', message_id: answer.id, file })
        })
        return undefined
      case 'use':
        return this.#use(act)
    }
  }

  #add(part: MessagePart): number {
    const { content } = this.#exchange.answer
    // `push` gives the new length, so the third part gets index 2. The event carries a copy,
    // because `#grow` goes on adding text to the part itself. Tool parts are told by `tool` events
    // instead.
    const index = content.push(part) - 1
    if (part.type !== 'tool') this.#send({ type: 'delta', index, part: structuredClone(part) as MessagePartDelta })
    return index
  }

  async #grow(part: Extract<MessagePart, { type: 'text' | 'reasoning' }>, text: string): Promise<void> {
    const index = this.#add(part)
    const { type } = part
    const label = part.type === 'reasoning' ? part.label : undefined
    // Pieces of up to three words with the space after them: “Done. It is in Ops” becomes “Done.
    // It is ” and “in Ops”. A blank text gives no pieces.
    for (const piece of text.match(/(?:\S+\s*){1,3}/g) ?? []) {
      if (this.#answering.stopped) return
      await this.#after(PIECE_MS, () => {
        // The row and the event grow by the same piece, so the deltas add up to the stored text.
        part.text += piece
        this.#send({ type: 'delta', index, part: { type, text: piece, ...(label && { label }) } as MessagePartDelta })
      })
    }
  }

  #cite(citation: NonNullable<Extract<MessagePart, { type: 'text' }>['citations']>[number]): void {
    const { content } = this.#exchange.answer
    const index = content.length - 1
    const part = content[index]
    if (part?.type !== 'text') return
    part.citations = [...(part.citations ?? []), citation]
    this.#send({ type: 'delta', index, part: { type: 'text', citation } })
  }

  async #use({ call, label, done, run }: Extract<Act, { type: 'use' }>): Promise<Refusal['record'] | undefined> {
    const part: ToolPart = { type: 'tool', tool_call_id: crypto.randomUUID(), call, label }
    const { tool_call_id } = part
    this.#add(part)
    this.#send({ type: 'tool', tool_call_id, call, label })
    let refusal: Refusal['record'] | undefined
    await this.#after(TOOL_MS, async () => {
      // Looked at after the delay, so a stop during it cancels the tool before it has changed
      // anything.
      if (this.#answering.stopped) part.result = { status: 'cancelled' }
      else {
        try {
          part.result = { status: 'completed', result: (await run()) ?? null }
          part.label = done
        } catch (error) {
          // A refusal is an expected outcome that the plan hears of. Any other error fails the
          // whole answer.
          if (!(error instanceof Refusal)) throw error
          refusal = error.record
          part.result = { status: 'failed' }
        }
      }
      this.#send({ type: 'tool', tool_call_id, label: part.label, result: part.result })
    })
    return refusal
  }
}

/** The first words of a question, which name the thread until the user does. */
function titleFrom({ content, attachments }: ChatMessageRow): string {
  // Drops quoted lines and the slash of a command, so `/autofill` gives “Autofill”. An empty
  // result leaves the thread untitled, and its next answer tries again.
  const [part] = content
  const text =
    part?.type === 'text'
      ? part.text
          .replace(/^>.*$|^\//gm, '')
          .replace(/\s+/g, ' ')
          .trim()
      : ''
  if (text === '') return attachments.length > 0 ? 'Attachments' : ''
  // The cut also drops the last word begun: if the 60th character falls in a word that starts at
  // the 56th, the first 54 stay, followed by an ellipsis.
  const title = text.length <= 60 ? text : `${text.slice(0, 60).replace(/\s+\S*$/, '')}…`
  return title.charAt(0).toUpperCase() + title.slice(1)
}

export const isUnfinished = ({ author_role, status }: ChatMessageRow) =>
  author_role === 'assistant' && (status === 'pending' || status === 'running')

/** Begins the answer, or lets it wait for the ones before it in its thread. Gives what is told of it meanwhile. */
export function answer(context: Context, exchange: Exchange): AsyncIterable<ServerEvent> {
  const answers = answersIn(context.data)
  // Messages with no answer under way give undefined, which `Promise.all` takes as already done.
  const earlier = context.data.chatMessages
    .filter((message) => message.thread_id === exchange.thread.id)
    .map(({ id }) => answers.get(id)?.ended)
  // `ended` is a placeholder until the real promise exists, as that one needs this object for its
  // writer.
  const answering: Answering = { stopped: false, ended: Promise.resolve() }
  const { question, answer: row } = exchange
  const first = [question, row].map((message) => ({
    data: { type: 'message', message: viewMessage(context, message) } satisfies ChatStreamEvent,
  }))
  const events = context.events.subscribe(channelOf(row), { first })
  answering.ended = Promise.all(earlier)
    .then(() => new AnswerWriter(context, exchange, answering).write())
    .finally(() => answers.delete(row.id))
  answers.set(row.id, answering)
  return events
}

/** Ends an answer with what there is of it. */
export function stopAnswer({ data }: Viewer, { id }: ChatMessageRow): void {
  const answering = answersIn(data).get(id)
  if (answering) answering.stopped = true
}

/**
 * Goes by the registry in memory, where an answer still waiting for its turn counts too.
 * `isUnfinished` goes by the stored status, which outlives the process.
 */
export const isBeingWritten = ({ data }: Viewer, { id }: ChatMessageRow): boolean => answersIn(data).has(id)
