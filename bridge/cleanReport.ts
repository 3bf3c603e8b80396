import { redactLogText } from './logger.ts'

interface Report {
  exception?: { values?: { value?: string }[] }
}

/**
 * Messages may quote what people have written, as that of a broken answer does, or name their files. The kind of an error
 * and its place say enough.
 */
export function cleanReport<Event extends Report>(event: Event): Event {
  for (const exception of event.exception?.values ?? []) {
    exception.value = redactLogText(exception.value ?? '').replace(/".*"|'[^']*[\\/].*'/gs, '"…"')
  }
  return event
}
