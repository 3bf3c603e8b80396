/*
 * Lays out the home page: greeting, quick actions and three sections in a column, with a chat
 * composer docked below. The sections load their own data; the page itself only builds the "View
 * all" links and listens for server events that make the lists stale. Such an event invalidates
 * the cached operations, and the lists pick up the change through their queries, with nothing
 * passed down.
 */
import { useEffect, useRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { WritingGround } from '~/ui/floating/WritingGround.tsx'
import { colors, spacing } from '~/ui/tokens.stylex'
import { ChatComposer } from '../../chat/ChatComposer.tsx'
import { useChatSession } from '../../chat/session/ChatSession.ts'
import { useDesktopNotifications } from '../../core/desktop/contexts.ts'
import { AppPage } from '../../core/page/AppPage.tsx'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import { useSession, useWorkspace } from '../../core/session/session.ts'
import { buildProjectsUrl } from '../../projects/buildProjectsUrl.ts'
import { buildTasksUrl } from '../../tasks/taskFilters.ts'
import { HomeGreeting } from './HomeGreeting.tsx'
import { MyWorkSection, RecentProjectsSection } from './HomeLists.tsx'
import { HomeQuickActions } from './HomeQuickActions.tsx'
import { HomeSection, ViewAllLink } from './HomeSection.tsx'
import { UpNextSection } from './UpNextSection.tsx'

/** What a notification tells of may belong into the lists. */
function useListsAfterNotifications() {
  const { id: workspace_id } = useWorkspace()
  const notifications = useDesktopNotifications()
  const caches = useOperationCaches()
  // What `onServerEvent` returns goes back to React as the cleanup, so a change of workspace ends
  // the old subscription before the new one starts.
  useEffect(
    () =>
      notifications.onServerEvent(({ workspaceId, event }) => {
        // Events carry their own workspace id, and those for another workspace are dropped, as are
        // kinds other than a new notification.
        if (workspaceId !== workspace_id || event.event !== 'notification-created') return
        // Invalidates by operation name and workspace. A new section on this page that should
        // follow notifications needs its operation added here.
        caches.invalidate(['listTasks', 'listProjects', 'listExternalCalendarEvents'], { path: { workspace_id } })
      }),
    [workspace_id, notifications, caches],
  )
}

/** What comes next for the user. */
function HomePage() {
  const { t } = useLingui()
  const root = `/${useWorkspace().url_key}`
  const { user } = useSession().session
  useListsAfterNotifications()
  return (
    <AppPage title={t`Home`}>
      <div {...stylex.props(styles.page)}>
        <div {...stylex.props(styles.sections)}>
          <HomeGreeting />
          <HomeQuickActions />
          <HomeSection title={t`Up next`}>
            <UpNextSection />
          </HomeSection>
          <HomeSection
            title={t`Recent projects`}
            action={<ViewAllLink href={buildProjectsUrl(root, { memberId: user.id })}>{t`View all`}</ViewAllLink>}
          >
            <RecentProjectsSection />
          </HomeSection>
          <HomeSection
            title={t`My work`}
            action={
              <ViewAllLink href={buildTasksUrl(root, { filter: 'active', assigneeId: user.id })}>
                {t`View all`}
              </ViewAllLink>
            }
          >
            <MyWorkSection />
          </HomeSection>
        </div>
        <HomeChatComposer />
      </div>
    </AppPage>
  )
}

/**
 * Goes to both the composer and `startChat`, and must be the same in both for them to mean the
 * same draft.
 */
const DRAFT_KEY = 'landing'

/** Stays at the bottom of the window while the page scrolls behind it. */
function HomeChatComposer() {
  // `options` is spread last in the call below, so a field of the same name in it would win over
  // `surface` or `draftKey`.
  const { startChat, isCreatingThread } = useChatSession()
  // Shared with `WritingGround`, which is handed the ref and not the element, as the element does
  // not exist yet on the first render.
  const composer = useRef<HTMLDivElement>(null)
  return (
    <div {...stylex.props(styles.dock)}>
      <div ref={composer} {...stylex.props(styles.composer)}>
        <ChatComposer
          inline
          draftKey={DRAFT_KEY}
          pending={isCreatingThread}
          onSend={(input, options) => startChat({ input, surface: 'page', draftKey: DRAFT_KEY, ...options })}
        />
      </div>
      <WritingGround of={composer} always />
    </div>
  )
}

const wide = '@container content (width >= 768px)'

/**
 * The dock sits at the bottom in two ways: `marginTop: 'auto'` pushes it down when the sections
 * are short, and `sticky` holds it there when they overflow. Its gradient turns solid after 20px,
 * the same as its top padding, so content fades out before it reaches the composer; change the two
 * together.
 */
const styles = stylex.create({
  page: {
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: 880,
    marginInline: 'auto',
    paddingInline: { default: 12, [wide]: 24 },
    paddingTop: { default: 16, [wide]: 20 },
  },
  sections: { display: 'flex', flexDirection: 'column', gap: 24, paddingBottom: 24 },
  dock: {
    position: 'sticky',
    bottom: 0,
    zIndex: 1,
    marginTop: 'auto',
    paddingTop: 20,
    paddingBottom: 12,
    backgroundImage: `linear-gradient(transparent, ${colors.bgBase} 20px)`,
  },
  composer: { maxWidth: 640, marginInline: 'auto', paddingInline: spacing.half },
})

/**
 * Exported as `component`, so importers must ask for that name and not for `HomePage`.
 */
export { HomePage as component }
