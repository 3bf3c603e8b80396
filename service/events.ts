/** One server-sent event; `data` is sent as JSON. */
export interface ServerEvent {
  event?: string
  id?: string | number
  data?: unknown
}

interface Subscription {
  /** Takes the next event: `undefined` ends the stream, an error breaks it off. */
  take(next: ServerEvent | Error | undefined): void
}

/**
 * What open streams hear. A handler answers with a subscription, and whoever changes something publishes it:
 *
 *     streamFileEvents: (call) => call.events.subscribe(`file/${id}`, { first: [{ data: … }], onLeave: tellTheOthers })
 *     submitDocEdits(call) { … call.events.publish(`file/${id}`, { data: { type: 'revision', … } }) }
 */
export class EventChannels {
  readonly #subscriptions = new Map<string, Set<Subscription>>()

  /** Hears everything from now on, after the `first` events. `onLeave` runs when the page goes or the channel ends. */
  subscribe(
    channel: string,
    { first = [], onLeave }: { first?: ServerEvent[]; onLeave?(): void } = {},
  ): AsyncIterable<ServerEvent> {
    const queue: (ServerEvent | Error | undefined)[] = [...first]
    let wake = () => {}
    const subscription: Subscription = {
      take(next) {
        queue.push(next)
        wake()
      },
    }
    const all = this.#subscriptions.get(channel) ?? new Set()
    this.#subscriptions.set(channel, all.add(subscription))

    const leave = async (): Promise<IteratorResult<ServerEvent>> => {
      if (all.delete(subscription)) onLeave?.()
      if (all.size === 0 && this.#subscriptions.get(channel) === all) this.#subscriptions.delete(channel)
      subscription.take(undefined)
      return { done: true, value: undefined }
    }
    return {
      [Symbol.asyncIterator]: () => ({
        async next() {
          while (!queue.length) await new Promise<void>((resolve) => (wake = resolve))
          const next = queue.shift()
          if (next !== undefined && !(next instanceof Error)) return { done: false, value: next }
          await leave()
          if (next) throw next
          return { done: true, value: undefined }
        },
        return: leave,
      }),
    }
  }

  publish(channel: string, event: ServerEvent): void {
    this.#tell(channel, event)
  }

  /** Ends the channel's streams after what has been published. */
  end(channel: string): void {
    this.#tell(channel, undefined)
  }

  /** For tests: the line to everyone who listens breaks, now. */
  cut(channel: string): void {
    this.#tell(channel, new Error('The line was cut.'))
  }

  /** How many listen. */
  countOf(channel: string): number {
    return this.#subscriptions.get(channel)?.size ?? 0
  }

  #tell(channel: string, next: ServerEvent | Error | undefined): void {
    for (const subscription of this.#subscriptions.get(channel) ?? []) subscription.take(next)
  }
}
