/*
 * Gathers the API client, query cache, operation caches, toasts and translator through hooks and
 * joins them with the caller's store and drafts, so that `sendOperation` itself needs no hooks.
 * Callers pass just the operation and get back the boolean that `sendOperation` returns.
 */
import { useCallback } from 'react'
import { useLingui } from '@lingui/react/macro'
import { useQueryClient } from '@tanstack/react-query'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useApiClient } from '../../core/query/ApiProvider.tsx'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import type { ChatOperation } from './chatOperations.ts'
import { sendOperation, type ChatSurroundings } from './sendOperation.ts'

/** `sendOperation` with all that it needs of the page. */
export function useSendOperation({
  store,
  drafts,
}: Pick<ChatSurroundings, 'store' | 'drafts'>): (operation: ChatOperation) => boolean {
  const { t: translate } = useLingui()
  const toasts = useToastManager()
  const client = useApiClient()
  const cache = useQueryClient()
  const caches = useOperationCaches()
  // Keeps its identity until one of the listed values changes, so effects and memoized children
  // can depend on it.
  return useCallback(
    (operation) => sendOperation({ store, drafts, client, cache, caches, toasts, translate }, operation),
    [store, drafts, client, cache, caches, toasts, translate],
  )
}
