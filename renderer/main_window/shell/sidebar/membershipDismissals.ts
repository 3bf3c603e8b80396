import { useSyncExternalStore } from 'react'
import type { Id } from '~/api/index.ts'

const KEY = 'workspace-membership-suggestion-dismissed'
const listeners = new Set<() => void>()

function parse(text: string | null): Id[] {
  try {
    const list: unknown = JSON.parse(text ?? '[]')
    return Array.isArray(list) && list.every((id) => typeof id === 'string') ? list : []
  } catch {
    return []
  }
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** Whether the user wants no more suggestions for a workspace. The sidebar is drawn twice, and both copies follow. */
export function useDismissedSuggestion(workspaceId: Id): [dismissed: boolean, dismiss: () => void] {
  const stored = useSyncExternalStore(subscribe, () => localStorage.getItem(KEY))
  const dismiss = () => {
    // Another window may have added its own since.
    localStorage.setItem(KEY, JSON.stringify([...parse(localStorage.getItem(KEY)), workspaceId]))
    for (const listener of listeners) listener()
  }
  return [parse(stored).includes(workspaceId), dismiss]
}
