import { createContext, useEffect, useEffectEvent, useMemo, useRef, type ReactNode } from 'react'
import { useQueryClient, type Query } from '@tanstack/react-query'
import { useLingui } from '@lingui/react/macro'
import type { Id, InAppNotification, InAppNotificationData } from '~/api/index.ts'
import type { ApiQueryKey } from '~/api/queries.ts'
import type { ClientEvent, ServerEvent, WorkspaceSocketEvent } from '~/bridge/index.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useDesktopApp, useDesktopNotifications } from '../../core/desktop/contexts.ts'
import { useNavigateToAppPath } from '../../core/navigation/appPaths.ts'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { useRequiredContext } from '../../core/useRequiredContext.ts'
import { smallWindowOf } from '../../core/window/smallWindow.ts'
import { describeNotification } from './describeNotification.ts'
import { useNotificationCache } from './notificationCaches.ts'

const TOAST_TIME_MS = 8000
const COUNT_DELAY_MS = 500
const READ_DELAY_MS = 300

interface NotificationMarks {
  /** They were displayed. */
  markAsSeen(ids: Id[]): void
  /** The user opened them. */
  markAsRead(ids: Id[]): void
}

const NotificationContext = createContext<NotificationMarks | null>(null)

export const useNotifications = () =>
  useRequiredContext(NotificationContext, 'useNotifications', 'a NotificationProvider')

/** Takes in the notifications of the workspace in view, and the marks that any window has set. */
export function NotificationProvider({ children }: { children: ReactNode }) {
  const workspace = useWorkspace()
  const notifications = useDesktopNotifications()
  const cache = useNotificationCache()
  const caches = useOperationCaches()

  // A mark shows once the host has passed it on, in every window alike.
  const marks = useMemo<NotificationMarks>(() => {
    const mark = (event: ClientEvent['event']) => (ids: Id[]) => {
      if (ids.length) void notifications.send(workspace.id, { event, ids })
    }
    return { markAsSeen: mark('mark-seen'), markAsRead: mark('mark-read') }
  }, [notifications, workspace.id])
  const showToast = useNotificationToast(marks)
  const readAgain = useReadAgain()

  const receive = useEffectEvent(({ workspaceId, event }: WorkspaceSocketEvent<ServerEvent>) => {
    if (workspaceId !== workspace.id) return
    if (event.event === 'connected') return cache.readAgain(workspaceId)
    if (event.event !== 'notification-created') return
    cache.add(workspaceId, event.notification)
    readAgain(event.notification.data)
    if (event.notification.data.type === 'entity_shared') {
      caches.invalidate(['listEntityTree'], { path: { workspace_id: workspaceId }, query: { section: 'shared' } })
    }
    if (document.hasFocus()) showToast(event.notification)
  })
  const applyMark = useEffectEvent(({ workspaceId, event }: WorkspaceSocketEvent<ClientEvent>) => {
    if (event.event === 'mark-seen') cache.markSeen(workspaceId, event.ids)
    else {
      // No list of this window says whether it counted. The mark takes a way of its own to the service.
      if (event.ids.some((id) => !cache.isKnown(workspaceId, id))) {
        setTimeout(() => caches.invalidate(['getInAppNotificationStats'], {}), COUNT_DELAY_MS)
      }
      cache.markRead(workspaceId, event.ids)
    }
  })
  useEffect(() => notifications.onServerEvent((event) => receive(event)), [notifications])
  useEffect(() => notifications.onClientEvent((event) => applyMark(event)), [notifications])

  return <NotificationContext value={marks}>{children}</NotificationContext>
}

/** Brings the record that a notification tells of up to date on screen, by one read for several that come together. */
function useReadAgain() {
  const cache = useQueryClient()
  const waiting = useRef(new Map<unknown, number>())
  return (data: InAppNotificationData) => {
    const id = Object.entries(data).find(([name]) => name.endsWith('_id'))?.[1]
    // What others go on changing is read from time to time anyway.
    const isFollowed = ({ queryKey, observers }: Query) =>
      Object.values((queryKey as ApiQueryKey)[0].path ?? {}).includes(id) &&
      observers.some(({ options }) => options.refetchInterval)
    clearTimeout(waiting.current.get(id))
    const read = () => void cache.invalidateQueries({ predicate: isFollowed })
    waiting.current.set(id, window.setTimeout(read, READ_DELAY_MS))
  }
}

function useNotificationToast({ markAsSeen, markAsRead }: NotificationMarks) {
  const { t, i18n } = useLingui()
  const toasts = useToastManager()
  const app = useDesktopApp()
  const navigate = useNavigateToAppPath()
  const { url_key: workspaceKey } = useWorkspace()
  const shown = useRef<string[]>([])
  // They would still show once the user has signed out.
  useEffect(
    () => () => {
      for (const toast of shown.current) toasts.close(toast)
    },
    [toasts],
  )

  return (notification: InAppNotification) => {
    const calendarAppUrl = import.meta.env.CALENDAR_APP_URL
    const display = describeNotification(notification, { workspaceKey, calendarAppUrl, i18n })
    if (!display) return
    const { title, description, href, external } = display
    const view = () => {
      markAsSeen([notification.id])
      markAsRead([notification.id])
      toasts.close(toast)
      // The host opens it in the system's browser, and the window stays.
      if (external) window.location.assign(href)
      else if (smallWindowOf(window.location.pathname)) void app.reveal(href)
      else navigate(href)
    }
    const actionProps = { children: t`View`, onClick: view }
    const toast = toasts.add({ title, description, timeout: TOAST_TIME_MS, actionProps })
    shown.current.push(toast)
  }
}
