/*
 * Puts the app's stores, the API client and the parts of the desktop bridge into context, and
 * renders the router innermost, so that every route can read them. Nothing is created here: the
 * caller builds each object and passes it in. The nesting is the dependency order, with
 * translations outside the error texts and the toasts outside the uploads. Beside the tree, four
 * helpers for focus and presses are installed for as long as the app is mounted.
 */
import { useEffect } from 'react'
import type { I18n } from '@lingui/core'
import { I18nProvider } from '@lingui/react'
import { RouterProvider, type AnyRouter } from '@tanstack/react-router'
import type { ApiClient } from '~/api/index.ts'
import type { Desktop } from '~/bridge/index.ts'
import { Announcer } from '~/ui/announcer/Announcer.tsx'
import { keepFocusInView } from '~/ui/focus/keepFocusInView.ts'
import { pressOnce } from '~/ui/focus/pressOnce.ts'
import { returnLostFocus } from '~/ui/focus/returnLostFocus.ts'
import { openOther } from '~/ui/popover/openOther.ts'
import { WindowTooltip } from '~/ui/tooltip/WindowTooltip.tsx'
import { ToastProvider } from '~/ui/toast/ToastProvider.tsx'
import type { AuthStore } from './core/auth/AuthStore.ts'
import { AuthStoreProvider } from './core/auth/context.tsx'
import {
  DesktopAppContext,
  DesktopNotificationsContext,
  DesktopPreferencesContext,
  DesktopPushContext,
  DesktopUpdatesContext,
  MeetingPromptsContext,
} from './core/desktop/contexts.ts'
import { FailedDownloads } from './core/desktop/FailedDownloads.tsx'
import type { PreferencesStore } from './core/desktop/PreferencesStore.ts'
import type { UploadStore } from './core/desktop/UploadStore.ts'
import { ErrorTexts } from './core/errors/ErrorTexts.tsx'
import { ApiProvider } from './core/query/ApiProvider.tsx'
import { RecorderProvider } from './live/RecorderProvider.tsx'
import { UploadProvider } from './uploads/UploadProvider.tsx'

export interface AppProps {
  /**
   * Handed out piece by piece, so a screen depends only on the part it reads. When
   * `recorder.available` is false, both the recorder and the meeting prompts are passed on as
   * null, and their readers must cope with that.
   */
  desktop: Desktop
  i18n: I18n
  /**
   * The context for preferences gets this store, not `desktop.preferences`.
   */
  preferences: PreferencesStore
  authStore: AuthStore
  client: ApiClient
  uploadStore: UploadStore
  /**
   * Made outside, so rendering `App` again doesn't reset the location. `AnyRouter` accepts any
   * route tree, so paths aren't checked by type here.
   */
  router: AnyRouter
}

/** All that screens read around them. What a provider uses stands further out. */
export function App({ desktop, i18n, preferences, authStore, client, uploadStore, router }: AppProps) {
  // React calls each helper after mounting and treats what it returns as the cleanup. The empty
  // lists keep them installed across renders; without them, each render would remove and install
  // them again.
  useEffect(returnLostFocus, [])
  useEffect(pressOnce, [])
  useEffect(keepFocusInView, [])
  useEffect(openOther, [])
  return (
    <DesktopAppContext value={desktop.app}>
      <DesktopUpdatesContext value={desktop.updates}>
        <I18nProvider i18n={i18n}>
          <ErrorTexts>
            <DesktopPreferencesContext value={preferences}>
              <AuthStoreProvider store={authStore}>
                <ApiProvider client={client}>
                  <DesktopNotificationsContext value={desktop.notifications}>
                    <DesktopPushContext value={desktop.push}>
                      <WindowTooltip />
                      <Announcer />
                      <ToastProvider>
                        <FailedDownloads />
                        <UploadProvider store={uploadStore}>
                          <RecorderProvider recorder={desktop.recorder.available ? desktop.recorder : null}>
                            <MeetingPromptsContext value={desktop.recorder.available ? desktop.meetingPrompts : null}>
                              <RouterProvider router={router} />
                            </MeetingPromptsContext>
                          </RecorderProvider>
                        </UploadProvider>
                      </ToastProvider>
                    </DesktopPushContext>
                  </DesktopNotificationsContext>
                </ApiProvider>
              </AuthStoreProvider>
            </DesktopPreferencesContext>
          </ErrorTexts>
        </I18nProvider>
      </DesktopUpdatesContext>
    </DesktopAppContext>
  )
}
