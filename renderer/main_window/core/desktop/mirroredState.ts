import { useSyncExternalStore } from 'react'
import { Logger } from '~/bridge/logger.ts'
import { HostState } from './HostState.ts'

/** A group of the bridge whose state pages display: `app`, `updates`, `recorder`, `meetingPrompts`. */
export interface StateGroup<State> {
  getState(): Promise<State>
  onChange(listener: (state: State) => void): () => void
}

const logger = new Logger('mirrored-state')
const stores = new WeakMap<object, HostState<unknown, null>>()

/** The one store of a group. Its state is null until the host has told it. */
export function getMirroredStateStore<State>(group: StateGroup<State>): HostState<State, null> {
  let store = stores.get(group) as HostState<State, null> | undefined
  if (!store) {
    store = new HostState<State, null>(null, {
      read: () => group.getState(),
      onChange: (listener) => group.onChange(listener),
      onReadFailure: (error) => logger.error(error, 'Initial state could not be read'),
    })
    stores.set(group, store as HostState<unknown, null>)
  }
  return store
}

export function useMirroredState<State>(group: StateGroup<State>): State | null {
  const { subscribe, getSnapshot } = getMirroredStateStore(group)
  return useSyncExternalStore(subscribe, getSnapshot)
}
