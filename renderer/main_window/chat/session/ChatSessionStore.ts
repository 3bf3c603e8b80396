import type { ApiClient, ChatMessage, ChatThread, FileRecord, Id, ToolPart } from '~/api/index.ts'
import { SilenceError } from '~/api/silence.ts'
import { createOptimisticMessage, toSendBody, type ChatOperation } from './chatOperations.ts'
import { KeyedState } from '../../core/KeyedState.ts'
import {
  NOTHING_RECEIVED,
  receiveEvent,
  type ReceivedEvent,
  type ReceivedExchange,
  type ShownMessage,
} from './liveExchange.ts'
import { ChatStreamError, streamChatMessages } from './streamChatMessages.ts'

/** One send with its answer, as far as they have arrived. */
export interface ChatExchange {
  id: Id
  messages: ShownMessage[]
  /** It is sent once the answer before it has begun. */
  isWaiting?: boolean
}

export interface ChatThreadState {
  /** A message of the branch that was chosen in this window. */
  leafId: Id | null
  exchanges: ChatExchange[]
  dispatch: { status: 'idle' } | { status: 'streaming'; assistantMessageId: Id | null }
  /** For what was sent from here: the id under which it showed before the service gave it its own. */
  firstIds: ReadonlyMap<Id, Id>
}

export const EMPTY_THREAD_STATE: ChatThreadState = {
  leafId: null,
  exchanges: [],
  dispatch: { status: 'idle' },
  firstIds: new Map(),
}

/** How the caches and the user hear of what a stream brings. */
export interface ChatDispatchCallbacks {
  client: ApiClient
  updateMessages: (messages: ChatMessage[]) => void
  /** The exchange is complete, and stored like this. Done when every screen shows it. */
  onResponse: (messages: ChatMessage[], thread: ChatThread) => Promise<void>
  invalidateThread: () => void
  invalidateMessages: () => void
  onFileWritten: (file: FileRecord) => void
  onToolSettled: (workspaceId: Id, part: ToolPart) => void
  /**
   * Nothing has come back. Gives what is stored of the exchange all the same. When that is nothing, what the user typed
   * is safe then, and until then it stays in sight.
   */
  onUnanswered: (message: ShownMessage) => Promise<ChatMessage[]>
  /** A message that was sent gets its answer, though not through this stream. */
  onError: (error: unknown, wasSent: boolean) => void
  /** `responded` tells whether anything has come back. */
  captureError?: (error: unknown, details: { threadId: Id; responded: boolean; webSearch: boolean }) => void
}

/** Waiting messages follow the exchange before them, whose messages are replaced when the service has them. */
function linkWaiting(exchanges: ChatExchange[], replaced?: ChatExchange): ChatExchange[] {
  return exchanges.map((exchange, index) => {
    const [message] = exchange.messages
    if (!exchange.isWaiting || !message) return exchange
    const parent_id = exchanges[index - 1]?.messages.at(-1)?.id ?? replaced?.messages[0]?.parent_id
    if (parent_id === undefined || parent_id === message.parent_id) return exchange
    return { ...exchange, messages: [{ ...message, parent_id }] }
  })
}

function dispatchOf(exchanges: ChatExchange[]): ChatThreadState['dispatch'] {
  if (exchanges.length === 0) return { status: 'idle' }
  const running = exchanges
    .flatMap(({ messages }) => messages)
    .find(({ author_role, status }) => author_role === 'assistant' && status === 'running')
  return { status: 'streaming', assistantMessageId: running?.id ?? null }
}

/**
 * The messages that a window is sending and the answers that it receives, by thread. Sends of one thread follow each
 * other: the next one begins when the answer before it has begun.
 */
export class ChatSessionStore {
  readonly #threads = new KeyedState(EMPTY_THREAD_STATE)
  /** The message that each thread's next one follows, known once its last dispatch has one. */
  readonly #turns = new Map<Id, Promise<Id | null>>()
  readonly #createId: () => Id

  constructor(createId: () => Id) {
    this.#createId = createId
  }

  readonly getState = this.#threads.get
  readonly subscribe = this.#threads.subscribe

  isStreaming(threadId: Id): boolean {
    return this.getState(threadId).dispatch.status === 'streaming'
  }

  hasStreaming(): boolean {
    return this.#threads.keys().some((threadId) => this.isStreaming(threadId))
  }

  /** The answer that arrives, as soon as it has begun; null when none does. */
  whenAnswering(threadId: Id): Promise<Id | null> {
    return new Promise((resolve) => {
      const look = () => {
        const { dispatch } = this.getState(threadId)
        if (dispatch.status === 'streaming' && dispatch.assistantMessageId === null) return
        unsubscribe()
        resolve(dispatch.status === 'streaming' ? dispatch.assistantMessageId : null)
      }
      const unsubscribe = this.subscribe(threadId, look)
      look()
    })
  }

  selectLeaf(threadId: Id, leafId: Id): void {
    this.#threads.set(threadId, { ...this.getState(threadId), leafId, dispatch: { status: 'idle' } })
  }

  remove(threadId: Id): void {
    this.#threads.set(threadId, undefined)
  }

  /** Done when the exchange has ended; it never rejects. */
  async dispatch(callbacks: ChatDispatchCallbacks, operation: ChatOperation): Promise<void> {
    const { threadId } = operation
    const earlier = operation.type === 'send' ? this.#turns.get(threadId) : undefined
    let beginNext: (messageId: Id | null) => void = () => {}
    const turn = new Promise<Id | null>((resolve) => (beginNext = resolve))
    this.#turns.set(threadId, turn)

    let message = createOptimisticMessage(operation, this.#createId())
    this.#setExchange(threadId, { id: message.id, messages: [message], isWaiting: earlier !== undefined })
    if (earlier) {
      message = { ...message, parent_id: await earlier }
      if (this.#isShown(threadId, message.id)) this.#setExchange(threadId, { id: message.id, messages: [message] })
    }
    if (this.#isShown(threadId, message.id)) await this.#run(callbacks, operation, message, beginNext)
    beginNext(message.parent_id)
    if (this.#turns.get(threadId) === turn) this.#turns.delete(threadId)
  }

  async #run(
    callbacks: ChatDispatchCallbacks,
    operation: ChatOperation,
    message: ShownMessage,
    beginNext: (messageId: Id) => void,
  ): Promise<void> {
    const { workspaceId, threadId, webSearch } = operation
    const { id } = message
    const settled = new Set<string>()
    let received = NOTHING_RECEIVED
    const receive = (event: ReceivedEvent) => {
      received = receiveEvent(received, event, message)
      passOn(event, received, settled, workspaceId, callbacks)
      const begun = event.type === 'message' && isFromAssistant(event.message) ? event.message.id : undefined
      if (begun) beginNext(begun)
      this.#setExchange(threadId, { id, messages: received.messages.length > 0 ? received.messages : [message] }, begun)
    }
    try {
      const body = toSendBody(operation, message.parent_id)
      for await (const event of streamChatMessages(callbacks.client, workspaceId, threadId, body)) {
        if (!this.#isShown(threadId, id)) return
        if (event.type === 'response') {
          await callbacks.onResponse(event.new_messages, event.thread)
          const answer = event.new_messages.findLast(isFromAssistant)
          if (answer) beginNext(answer.id)
          this.#removeExchange(threadId, id)
          return
        }
        receive(event)
      }
      throw new Error('Chat stream ended before its terminal response.')
    } catch (error) {
      if (!this.#isShown(threadId, id)) return
      const reason = error instanceof ChatStreamError ? error.apiError : error
      callbacks.captureError?.(reason, { threadId, responded: received !== NOTHING_RECEIVED, webSearch })
      const stored = received === NOTHING_RECEIVED ? await callbacks.onUnanswered(message) : []
      if (!this.#isShown(threadId, id)) return
      for (const found of stored) receive({ type: 'message', message: found })
      const wasSent = received !== NOTHING_RECEIVED
      // The reader keeps what has arrived until the thread has been read again.
      callbacks.updateMessages(answersIn(received))
      this.#removeExchange(threadId, id)
      // After a mere silence the answer goes on, read from the service now and then.
      if (!wasSent || !(error instanceof SilenceError)) callbacks.onError(error, wasSent)
      callbacks.invalidateThread()
      callbacks.invalidateMessages()
    }
  }

  /** Not once its thread has been deleted. */
  #isShown(threadId: Id, id: Id): boolean {
    return this.getState(threadId).exchanges.some((exchange) => exchange.id === id)
  }

  /** The branch of a new answer is followed, unless a later message waits already. */
  #setExchange(threadId: Id, exchange: ChatExchange, begun?: Id): void {
    const state = this.getState(threadId)
    const replaced = state.exchanges.find(({ id }) => id === exchange.id)
    const exchanges = replaced
      ? state.exchanges.map((other) => (other === replaced ? exchange : other))
      : [...state.exchanges, exchange]
    const leafId = begun && exchanges.at(-1) === exchange ? begun : state.leafId
    const [first] = exchange.messages
    const isNamed = !first || first.id === exchange.id || state.firstIds.has(first.id)
    const firstIds = isNamed ? state.firstIds : new Map([...state.firstIds, [first.id, exchange.id]])
    this.#setExchanges(threadId, { ...state, leafId, firstIds }, exchanges, replaced)
  }

  #removeExchange(threadId: Id, id: Id): void {
    const state = this.getState(threadId)
    const removed = state.exchanges.find((other) => other.id === id)
    const exchanges = state.exchanges.filter((other) => other !== removed)
    if (removed) this.#setExchanges(threadId, state, exchanges, removed)
  }

  #setExchanges(threadId: Id, state: ChatThreadState, changed: ChatExchange[], replaced?: ChatExchange): void {
    const exchanges = linkWaiting(changed, replaced)
    this.#threads.set(threadId, { ...state, exchanges, dispatch: dispatchOf(exchanges) })
  }
}

const isFromAssistant = ({ author_role }: Pick<ChatMessage, 'author_role'>) => author_role === 'assistant'

const answersIn = ({ messages }: ReceivedExchange): ChatMessage[] =>
  messages.filter(isFromAssistant).map(({ isStreaming: _, ...answer }) => ({ ...answer, attachments: [] }))

/** Tells the rest of the app of what an event brought. */
function passOn(
  event: ReceivedEvent,
  { parts }: ReceivedExchange,
  settled: Set<string>,
  workspaceId: Id,
  callbacks: ChatDispatchCallbacks,
): void {
  if (event.type === 'message') callbacks.updateMessages([event.message])
  if (event.type === 'file-written') callbacks.onFileWritten(event.file)
  if (event.type !== 'tool' || settled.has(event.tool_call_id)) return
  for (const { part } of parts) {
    if (part.type !== 'tool' || part.tool_call_id !== event.tool_call_id || !part.result) continue
    settled.add(part.tool_call_id)
    callbacks.onToolSettled(workspaceId, part)
  }
}

export const createChatSessionStore = (createId: () => Id = () => crypto.randomUUID()): ChatSessionStore =>
  new ChatSessionStore(createId)
