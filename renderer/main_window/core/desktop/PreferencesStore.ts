/*
 * Holds the page's copy of the host's preferences and passes changes on to the host. Reads and
 * subscriptions go to a `HostState`, while setters go straight to the bridge group. A new value
 * thus travels to the host and comes back through `onChange` before any subscriber sees it.
 */
import type { Desktop, Language, Preferences, Theme } from '~/bridge/index.ts'
import { HostState } from './HostState.ts'

/** The preferences as the host last announced them: a setter changes nothing here until the host has stored the value. */
export class PreferencesStore {
  readonly #group: Desktop['preferences']
  readonly #state: HostState<Preferences>

  constructor(group: Desktop['preferences']) {
    this.#group = group
    // No `read` is given because the group already carries its initial state, so the snapshot is
    // filled from the first render on.
    this.#state = new HostState<Preferences>(group.initial, { onChange: (listener) => group.onChange(listener) })
  }

  readonly getSnapshot = (): Preferences => this.#state.getSnapshot()

  readonly subscribe = (listener: () => void): (() => void) => this.#state.subscribe(listener)

  /**
   * The promise is the host's own: a caller that awaits it can catch a refusal, but may still find
   * the old value in the snapshot.
   */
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
