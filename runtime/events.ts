import { EventEmitter } from 'node:events'

/** Emits an event as Electron does, and says whether a listener has prevented what it announces. */
export function announce(emitter: EventEmitter, name: string, details: object = {}, ...args: unknown[]): boolean {
  const event = {
    ...details,
    defaultPrevented: false,
    preventDefault: () => void (event.defaultPrevented = true),
  }
  emitter.emit(name, event, ...args)
  return event.defaultPrevented
}

/** The emitter that `app` is; here so that windows can tell it of themselves. */
export const appEvents = new EventEmitter()
