import { vi, type Mock } from 'vitest'
import { channels, type Desktop, type Preferences } from '~/bridge/index.ts'
import type { AnyChannel } from '~/bridge/channel.ts'

type Groups = typeof channels
type Listener = (payload: unknown) => void

/** The host's side of a fake `desktop`. */
export interface FakeHost {
  desktop: Desktop
  /** Sends what the host would send to this page. */
  emit<Group extends keyof Groups, Name extends keyof Groups[Group]>(
    group: Group,
    name: Name,
    ...payload: Desktop[Group] extends Record<Name, (listener: (payload: infer Payload) => void) => unknown>
      ? [payload: Payload]
      : never
  ): void
  /** The request's mock: tells its calls, and takes the answer to give. */
  request<Group extends keyof Groups, Name extends keyof Groups[Group]>(
    group: Group,
    name: Name,
  ): Mock<Extract<Desktop[Group][Name & keyof Desktop[Group]], (...args: never[]) => unknown>>
}

export const PREFERENCES: Preferences = {
  language: 'en',
  theme: 'light',
  lastWorkspaceId: null,
  meetingDetection: true,
  openAtLogin: false,
}

interface FakeDesktopOptions {
  platform?: string
  preferences?: Partial<Preferences>
  recorder?: boolean
}

/** A `desktop` made from the bridge's own channels: every request answers with nothing until a test says otherwise. */
export function createFakeDesktop(options: FakeDesktopOptions = {}): FakeHost {
  const { platform = 'linux', preferences, recorder = false } = options
  // Keyed by the channel's own name; `member` fills it and `emit` reads it.
  const listeners = new Map<string, Set<Listener>>()
  // Read once while the groups are built, so changing an entry later has no effect on `desktop`.
  const values: Record<string, unknown> = {
    [channels.preferences.initial.name]: { ...PREFERENCES, ...preferences },
    [channels.push.available.name]: false,
    [channels.recorder.available.name]: recorder,
  }

  function member({ kind, name }: AnyChannel): unknown {
    if (kind === 'value') return values[name]
    if (kind !== 'listener' && kind !== 'single-listener') return vi.fn<() => Promise<unknown>>(async () => undefined)
    const set = new Set<Listener>()
    listeners.set(name, set)
    return (listener: Listener) => {
      set.add(listener)
      // Subscribing hands back the function that unsubscribes, ready to be returned from an
      // effect.
      return () => set.delete(listener)
    }
  }

  const groups = Object.fromEntries(
    Object.entries(channels).map(([group, members]) => [
      group,
      Object.fromEntries(Object.entries(members).map(([name, channel]) => [name, member(channel)])),
    ]),
  )
  // `app` is a copy with the platform added, but its functions stay the same objects, so `request`
  // still finds the mocks the page calls.
  const desktop = { ...groups, app: { ...groups.app, platform } } as unknown as Desktop
  // Callers expect a list here, which the default answer of undefined is not.
  vi.mocked(desktop.uploads.getJobs).mockResolvedValue([])

  return {
    desktop,
    emit(group, name, payload) {
      const channel = channels[group][name] as AnyChannel
      // Calls the listeners synchronously in the order they subscribed; with none, nothing
      // happens.
      for (const listener of listeners.get(channel.name) ?? []) listener(payload)
    },
    request: (group, name) => (groups[group] as Record<PropertyKey, never>)[name],
  }
}
