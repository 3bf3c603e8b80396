import type { Desktop, Language, Preferences, Theme } from '~/bridge/index.ts'

/** The preferences as the host last announced them: a setter changes nothing here until the host has stored the value. */
export class PreferencesStore {
  readonly #group: Desktop['preferences']
  #snapshot: Preferences
  readonly #listeners = new Set<() => void>()

  constructor(group: Desktop['preferences']) {
    this.#group = group
    this.#snapshot = group.initial
    group.onChange((preferences) => {
      this.#snapshot = preferences
      for (const listener of this.#listeners) listener()
    })
  }

  readonly getSnapshot = (): Preferences => this.#snapshot

  readonly subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  setLanguage(language: Language): Promise<void> {
    return this.#group.setLanguage(language)
  }

  setTheme(theme: Theme): Promise<void> {
    return this.#group.setTheme(theme)
  }

  setOpenAtLogin(open: boolean): Promise<void> {
    return this.#group.setOpenAtLogin(open)
  }

  setMeetingDetection(enabled: boolean): Promise<void> {
    return this.#group.setMeetingDetection(enabled)
  }

  setLastWorkspaceId(id: string | null): Promise<void> {
    return this.#group.setLastWorkspaceId(id)
  }
}
