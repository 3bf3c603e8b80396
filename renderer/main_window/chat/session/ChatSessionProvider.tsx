/*
 * Provides the chat session: which thread is current, whether it shows on a page or in the panel,
 * and how a chat is started, sent to and left. On the chat's page the route decides on the thread,
 * elsewhere local state does, and `useCurrentThread` reconciles the two. Starting a chat reuses or
 * creates a thread, sends the message and only then shows the thread. `useThreadCreation`
 * remembers new threads for each item until the window has caught up with them.
 */
import { useEffect, useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { useLocation, useParams, useRouter } from '@tanstack/react-router'
import type { ChatThread, Id } from '~/api/index.ts'
import { useUserMemory } from '../../core/auth/userMemory.ts'
import { useDrafts } from '../../core/drafts/useDrafts.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { isPathWithin } from '../../core/navigation/appPaths.ts'
import type { RouteParams } from '../../core/navigation/routeParams.ts'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { ChatSessionContext, type ChatSession, type ChatSurface, type StartChatOptions } from './ChatSession.ts'
import type { ChatDrafts } from './chatDraft.ts'
import { createChatSessionStore } from './ChatSessionStore.ts'
import {
  contextSourceFromThread,
  contextSourceKey,
  threadScopeParams,
  useRouteContextSource,
  type ChatContextSource,
} from '../contextSource.ts'
import { useCreateThread } from '../thread/threadMutations.ts'
import { useThread } from '../thread/threadQueries.ts'
import { chosenLeaf } from '../thread/threadTree.ts'
import { useSendOperation } from './useSendOperation.ts'

/**
 * Holds what a window knows of the chat; see `ChatSession`. Unsent texts and answers under way outlive it: a visit to the
 * settings unmounts it with the workspace's frame.
 */
export function ChatSessionProvider({ children }: { children: ReactNode }) {
  const { id: workspaceId, url_key } = useWorkspace()
  const chatPath = `/${url_key}/chat`
  const router = useRouter()
  const drafts: ChatDrafts = useDrafts()
  // The key carries the workspace, so each one has a store of its own.
  const store = useUserMemory(`chat:${url_key}`, () => createChatSessionStore())
  const caches = useOperationCaches()
  const send = useSendOperation({ store, drafts })
  const contextSource = useRouteContextSource()
  const [webSearch, setWebSearch] = useState(true)
  const { surface, threadId, setThreadId, panelOpen, setPanelOpen } = useCurrentThread(chatPath)
  // Without a current thread the query is switched off, and the empty id is never asked for.
  const { data: thread } = useThread(workspaceId, threadId ?? '', { enabled: threadId !== null })
  const { createThreadFor, forgetCreation, isCreatingThread } = useThreadCreation(threadId, thread)

  const goTo = (id: Id | null, replace = false) =>
    router.navigate({ href: id === null ? chatPath : `${chatPath}/${id}`, replace })

  // Shows a thread after something was sent to it. When its page is already the current one there
  // is no navigation, which would add a second entry to the history.
  function showThread(id: Id, on: ChatSurface) {
    setThreadId(id)
    if (on === 'panel') setPanelOpen(true)
    else if (surface !== 'page' || threadId !== id) void goTo(id)
  }

  function openThread(id: Id | null) {
    // Here the route names the thread, so navigating is enough: the state follows from the new
    // path.
    if (surface === 'page') return void goTo(id)
    setThreadId(id)
    setPanelOpen(true)
  }

  function sendTo(target: ChatThread, { input, attachments = [], ...options }: StartChatOptions): boolean {
    const { workspace_id, id } = target
    // Read from the cache without a request. A thread just created may have no list there yet, and
    // then counts as empty.
    const [messages = []] = caches.get('listThreadMessages', { path: { workspace_id, thread_id: id } })
    return send({
      type: 'send',
      workspaceId: workspace_id,
      threadId: id,
      input,
      currentMessageId: chosenLeaf(messages, target, store.getState(id).leafId),
      webSearch: options.webSearch ?? webSearch,
      attachments,
    })
  }

  async function startChat(options: StartChatOptions): Promise<boolean> {
    const { input, attachments = [], contextSource: source = contextSource, draftKey, reuseActiveThread } = options
    if (input.text.trim() === '' && attachments.length === 0) return false
    const isSameScope = (open: ChatThread) =>
      contextSourceKey(contextSourceFromThread(open)) === contextSourceKey(source)
    // Ends up as the open thread itself, or as something falsy if reuse wasn't asked for, the
    // thread isn't loaded or writable, or it is about another item.
    const reused = reuseActiveThread && thread?.capabilities.can_create_message && isSameScope(thread) && thread
    // Kept from before the waiting, to tell afterwards whether the user has moved. Both readings
    // come from the router, as values of this render would be old by then.
    const startedAt = router.latestLocation.pathname
    // Who goes on writing does so in the chat's own page.
    const chatRoute = { to: '/$workspace/chat/$thread_id', params: { workspace: url_key, thread_id: 'new' } }
    // Loads the page's route while the thread is being created. The id `new` only fills the
    // parameter.
    if (options.surface === 'page') void router.preloadRoute(chatRoute)
    const target = reused || (await createThreadFor(source))
    if (!target || !sendTo(target, options)) return false
    const { pathname } = router.latestLocation
    // Whoever has gone on to another page meanwhile stays there.
    const isElsewhere = pathname !== startedAt && pathname !== `${chatPath}/${target.id}`
    // The current thread doesn't change in this case, so the effect that clears creations may not
    // run. Without this the next chat about the same item would land in this thread.
    if (options.surface === 'page' && isElsewhere) forgetCreation(target.id)
    else {
      if (draftKey) drafts.continueIn(draftKey, target.id)
      showThread(target.id, options.surface)
    }
    return true
  }

  function discardThread(id: Id) {
    store.remove(id)
    // Replaces the entry, so that going back doesn't lead to the deleted thread. Elsewhere the
    // current thread is cleared only if it is this one.
    if (router.latestLocation.pathname === `${chatPath}/${id}`) void goTo(null, true)
    else setThreadId((current) => (current === id ? null : current))
  }

  const session: ChatSession = {
    threadId,
    surface,
    panelOpen,
    setPanelOpen,
    openThread,
    startChat,
    isCreatingThread,
    discardThread,
    contextSource,
    webSearch,
    setWebSearch,
    getDraft: drafts.get,
    setDraft: (key, draft) => drafts.set(key, draft),
    drafts,
    send,
    store,
  }
  return <ChatSessionContext value={session}>{children}</ChatSessionContext>
}

/** On the chat's own page its route names the thread. On leaving that page the panel goes on with it. */
function useCurrentThread(chatPath: string) {
  const surface: ChatSurface = useLocation({
    select: ({ pathname }) => (isPathWithin(pathname, chatPath) ? 'page' : 'panel'),
  })
  const routeThreadId = useParams({
    strict: false,
    select: ({ thread_id }: Partial<RouteParams>) => thread_id ?? null,
  })
  const [threadId, setThreadId] = useState<Id | null>(null)
  const [panelOpen, setPanelOpen] = useState(false)
  // `page/7` for a thread's page, `page/` for the landing page and `panel` for everything outside
  // the chat, so going from one thread to another is a change too.
  const place = surface === 'page' ? `page/${routeThreadId ?? ''}` : surface
  // Starts as `panel`, so a window that opens on a thread's page takes the thread from the route
  // at once, and one that opens elsewhere leaves the panel closed.
  const [lastPlace, setLastPlace] = useState('panel')
  // Set while rendering, not in an effect, so React starts over before the children see the old
  // thread. Storing the place first ends the repetition. From `page/7` to another page the thread
  // 7 stays and the panel opens; from `page/` there is no thread and the panel stays as it was.
  if (place !== lastPlace) {
    setLastPlace(place)
    if (surface === 'page') setThreadId(routeThreadId)
    else if (threadId !== null) setPanelOpen(true)
  }
  return { surface, threadId, setThreadId, panelOpen, setPanelOpen }
}

/**
 * The promise is shared by all who wait for the same thread. The id is set once it has resolved,
 * and its absence marks a creation under way.
 */
interface Creation {
  thread: Promise<ChatThread>
  threadId?: Id
}

/**
 * Creates threads, one at a time for each item: what is sent before the new thread shows goes into it too. `threadId` and
 * `thread` are the window's current ones.
 */
function useThreadCreation(threadId: Id | null, thread: ChatThread | undefined) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const workspace = useWorkspace()
  const { mutateAsync: createThread, isPending } = useCreateThread()
  const [creations] = useState(() => new Map<string, Creation>())

  useEffect(() => {
    for (const [key, creation] of creations) {
      // A creation under way stays. A finished one goes when the window shows another thread, or
      // when the data of its own has loaded and the open thread can be reused directly.
      if (creation.threadId && (creation.threadId !== threadId || thread)) creations.delete(key)
    }
  }, [creations, threadId, thread])

  async function createThreadFor(source: ChatContextSource | undefined): Promise<ChatThread | null> {
    const key = contextSourceKey(source)
    // A second call for the same item finds the entry and waits for the same promise, so two quick
    // messages lead to one request and one thread.
    const creation = creations.get(key) ?? {
      thread: createThread({ path: { workspace_id: workspace.id }, body: { title: '', ...threadScopeParams(source) } }),
    }
    creations.set(key, creation)
    try {
      const created = await creation.thread
      creation.threadId = created.id
      return created
    } catch (error) {
      // A failed promise must not stay, or each later try would fail with it. Several callers may
      // get here for the same failure, and the comparison keeps a late one from removing a newer
      // try.
      if (creations.get(key) === creation) creations.delete(key)
      showFailure(t`Couldn't start chat`, error)
      return null
    }
  }

  function forgetCreation(id: Id) {
    for (const [key, creation] of creations) if (creation.threadId === id) creations.delete(key)
  }

  return { createThreadFor, forgetCreation, isCreatingThread: isPending }
}
