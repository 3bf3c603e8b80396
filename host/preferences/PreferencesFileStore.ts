/*
 * Keeps the user's preferences in memory and writes them to a JSON file on each change. `load` has
 * to finish before anything else is used, since it fills the state that `get` and the setters work
 * on. A setter updates the memory, emits `change` and then queues the write, so listeners run
 * before the file is up to date. The login item is kept apart, in the operating system.
 */
import { EventEmitter } from 'node:events'
import { app } from 'electron'
import { LANGUAGES, THEMES, type Language, type Preferences, type Theme } from '~/bridge/preferences.ts'
import { readIfPresent } from '../readIfPresent.ts'
import { SerialQueue } from '../SerialQueue.ts'
import { writeFileAtomically } from '../writeFileAtomically.ts'
import { opensAtLogin, setOpensAtLogin } from './loginItem.ts'

type StoredPreferences = Omit<Preferences, 'openAtLogin'>

/**
 * The result is a type guard, which serves both the checks in `VALID` and the search in
 * `systemLanguage`.
 */
const isOneOf =
  <Value>(values: readonly Value[]) =>
  (value: unknown): value is Value =>
    values.includes(value as Value)

/** Which values of the file are taken over. */
const VALID: { [Name in keyof StoredPreferences]: (value: unknown) => boolean } = {
  language: isOneOf(LANGUAGES),
  theme: isOneOf(THEMES),
  // A stored null fails this check, but the default that takes its place is null too.
  lastWorkspaceId: (value) => typeof value === 'string',
  meetingDetection: (value) => typeof value === 'boolean',
}

function systemLanguage(): Language {
  // Compares the language part alone: `EN-gb` becomes `en`.
  const languages = app.getPreferredSystemLanguages().map((tag) => tag.split('-')[0]!.toLowerCase())
  return languages.find(isOneOf(LANGUAGES)) ?? 'en'
}

/**
 * A function, so that the system is asked for its languages on loading and not on import.
 */
const defaults = (): StoredPreferences => ({
  language: systemLanguage(),
  theme: 'system',
  lastWorkspaceId: null,
  meetingDetection: true,
})

/** What the file says, as far as it is valid. */
function parse(text: string): Partial<StoredPreferences> {
  let value: unknown
  try {
    value = JSON.parse(text)
  } catch {
    return {}
  }
  // `typeof null` is `object` too, and reading a name from null would throw.
  if (typeof value !== 'object' || value === null) return {}
  const stored = value as Record<string, unknown>
  // Goes through the known names and not the file's, so unknown entries are dropped. A missing one
  // is undefined, which fails its check.
  return Object.fromEntries(
    Object.entries(VALID).flatMap(([name, isValid]) => (isValid(stored[name]) ? [[name, stored[name]]] : [])),
  )
}

/** The user's choices that the host must know. */
export class PreferencesFileStore extends EventEmitter<{ change: [Preferences] }> {
  readonly #path: string
  readonly #writes = new SerialQueue()
  #stored!: StoredPreferences

  constructor(path: string) {
    super()
    this.#path = path
  }

  async load(): Promise<void> {
    const file = await readIfPresent(this.#path)
    // Defaults come first, so each valid value of the file replaces its own and gaps stay filled.
    this.#stored = { ...defaults(), ...(file && parse(file.toString())) }
    // Any file means that this isn't the first start, even one without a valid value. Otherwise
    // the login item would be switched on again against the user's choice.
    if (file) return
    if (app.isPackaged) setOpensAtLogin(true)
    await this.#write()
  }

  get(): Preferences {
    // Asked anew on each call, so a change made outside the application shows up here, though no
    // event announces it.
    return { ...this.#stored, openAtLogin: opensAtLogin() }
  }

  setLanguage(language: Language): Promise<void> {
    return this.#store({ language })
  }

  setTheme(theme: Theme): Promise<void> {
    return this.#store({ theme })
  }

  setLastWorkspaceId(lastWorkspaceId: string | null): Promise<void> {
    return this.#store({ lastWorkspaceId })
  }

  setMeetingDetection(meetingDetection: boolean): Promise<void> {
    return this.#store({ meetingDetection })
  }

  /** Kept by the operating system, where it can change outside the application. */
  setOpenAtLogin(openAtLogin: boolean): void {
    setOpensAtLogin(openAtLogin)
    this.emit('change', this.get())
  }

  #store(change: Partial<StoredPreferences>): Promise<void> {
    // The change holds in memory even if the write fails; the caller learns of that from the
    // rejected promise.
    this.#stored = { ...this.#stored, ...change }
    this.emit('change', this.get())
    return this.#write()
  }

  #write(): Promise<void> {
    // Made into text now and not when its turn comes, so each write holds the state of its own
    // change and the last one queued leaves the latest.
    const text = JSON.stringify(this.#stored)
    return this.#writes.run(() => writeFileAtomically(this.#path, text))
  }
}
