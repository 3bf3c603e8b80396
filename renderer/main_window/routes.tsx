/*
 * Builds the route tree of the main window and the router that runs on it. Small helpers turn a
 * parent, a path and a component into a route. The nesting is stated twice: each route names its
 * parent through a callback, and `addChildren` lists the children again at the end. An address
 * below `$workspace` renders from the outside in: auth gate, workspace route, then the frame or
 * the settings where there is one, then the page. Most components come from dynamic imports, and
 * the redirecting routes have none. `createAppRouter` makes a new router over the one shared tree
 * at each call.
 */
import {
  createRootRoute,
  createRoute,
  createRouter,
  lazyRouteComponent,
  redirect,
  type AnyRoute,
  type RouteComponent,
  type RouterHistory,
} from '@tanstack/react-router'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { RootAuthGate } from './core/auth/RootAuthGate.tsx'
import { focusNewPage } from './core/navigation/focusNewPage.ts'
import { keepPlaces } from './core/navigation/keptPlaces.ts'
import { NotFoundView } from './core/navigation/NotFoundView.tsx'
import { RouteErrorView } from './core/navigation/RouteErrorView.tsx'
import type { RouteParams } from './core/navigation/routeParams.ts'
import { parseSearch, stringifySearch } from './core/navigation/searchString.ts'
import { component as StartRoute } from './workspaces/screens/StartRoute.tsx'

/** Each screen is a module of its own, loaded the first time that its route matches. */
const screen = (load: () => Promise<{ component: RouteComponent }>) => lazyRouteComponent(load, 'component')

/**
 * `getParentRoute` must name the same parent under which `addChildren` puts the route later. Since
 * the parent is an `AnyRoute` and the path a plain string, the compiler does not check the names
 * of params: a renamed `$` segment has to be followed by hand wherever it is read.
 */
const route = (parent: AnyRoute, path: string, component?: RouteComponent) =>
  createRoute({ getParentRoute: () => parent, path, component })

/** Decided before anything is loaded or drawn; going back never returns here. */
const redirection = (parent: AnyRoute, path: string, target: (params: RouteParams) => string) =>
  createRoute({
    getParentRoute: () => parent,
    path,
    // Throwing is how `beforeLoad` stops the match and hands the router a new address. `params`
    // also holds those of the parent routes, which is how a target gets `workspace` although the
    // path given here lacks it.
    beforeLoad({ params }: { params: object }) {
      throw redirect({ href: target(params as RouteParams), replace: true })
    },
  })

/**
 * Everything renders inside the gate, the join pages and the start included.
 */
const RootRoute = createRootRoute({ component: RootAuthGate })

// Almost every start passes through it.
const IndexRoute = route(RootRoute, '/', StartRoute)
/**
 * A fixed segment ranks above a param, so `/join` opens this page rather than a workspace of that
 * name. The slash at the end makes it an index path, which matches `/join` alone and leaves
 * `/join/abc` to the next route.
 */
const JoinIndexRoute = route(
  RootRoute,
  'join/',
  screen(() => import('./workspaces/screens/join/JoinPage.tsx')),
)
const JoinKeyRoute = route(
  RootRoute,
  'join/$key',
  screen(() => import('./workspaces/screens/join/InviteKeyRoute.tsx')),
)
/**
 * Takes any first segment that no fixed route claims: `/acme/library` gives `workspace: 'acme'`.
 * All routes below inherit that param, and the redirections build their targets from it.
 */
const WorkspaceRouteRoute = route(
  RootRoute,
  '$workspace',
  screen(() => import('./shell/WorkspaceRoute.tsx')),
)

// In windows of their own
const WorkspaceLiveRecording_idRoute = route(
  WorkspaceRouteRoute,
  'live/$recording_id',
  screen(() => import('./live/screens/LiveViewPage.tsx')),
)
/**
 * Like the live view, a sibling of `_app` and not a child, so it is drawn without the frame.
 */
const WorkspaceRecordingBarRecording_idRoute = route(
  WorkspaceRouteRoute,
  'recording-bar/$recording_id',
  screen(() => import('./live/screens/RecordingBarScreen.tsx')),
)

// In the workspace's frame
const WorkspaceAppRoute = createRoute({
  // An `id` in place of a `path` makes a route without a segment: it wraps its children in the
  // frame, yet `library` below it is at `/acme/library`. The `route` helper cannot express this,
  // as it requires a path.
  getParentRoute: () => WorkspaceRouteRoute,
  id: '_app',
  component: screen(() => import('./shell/WorkspaceFrame.tsx')),
})
/**
 * Its parent adds no segment, so this is the page of `/acme` itself.
 */
const WorkspaceAppIndexRoute = route(
  WorkspaceAppRoute,
  '/',
  screen(() => import('./shell/home/HomePage.tsx')),
)
const WorkspaceAppBookingPagesRoute = route(
  WorkspaceAppRoute,
  'booking-pages',
  screen(() => import('./scheduling/screens/BookingPagesScreen.tsx')),
)
const WorkspaceAppBookingsRoute = route(
  WorkspaceAppRoute,
  'bookings',
  screen(() => import('./scheduling/screens/BookingsScreen.tsx')),
)
const WorkspaceAppLibraryRoute = route(
  WorkspaceAppRoute,
  'library',
  screen(() => import('./library/screens/LibraryPage.tsx')),
)
const WorkspaceAppNotificationsRoute = route(
  WorkspaceAppRoute,
  'notifications',
  screen(() => import('./shell/notifications/NotificationsPage.tsx')),
)
/**
 * The index path matches `/acme/chat` alone. The thread route is its sibling, so opening a thread
 * replaces this page instead of rendering inside it. Companies, contacts, meeting preps, projects,
 * recordings and tasks are paired the same way.
 */
const WorkspaceAppChatIndexRoute = route(
  WorkspaceAppRoute,
  'chat/',
  screen(() => import('./chat/screens/ChatIndexPage.tsx')),
)
const WorkspaceAppChatThread_idRoute = route(
  WorkspaceAppRoute,
  'chat/$thread_id',
  screen(() => import('./chat/screens/ChatThreadPage.tsx')),
)
const WorkspaceAppCompaniesIndexRoute = route(
  WorkspaceAppRoute,
  'companies/',
  screen(() => import('./directory/screens/CompaniesScreen.tsx')),
)
const WorkspaceAppCompaniesCompany_idRoute = route(
  WorkspaceAppRoute,
  'companies/$company_id',
  screen(() => import('./directory/screens/CompanyPage.tsx')),
)
const WorkspaceAppContactsIndexRoute = route(
  WorkspaceAppRoute,
  'contacts/',
  screen(() => import('./directory/screens/ContactsScreen.tsx')),
)
const WorkspaceAppContactsContact_idRoute = route(
  WorkspaceAppRoute,
  'contacts/$contact_id',
  screen(() => import('./directory/screens/ContactPage.tsx')),
)
/**
 * There is no index beside it: `/acme/files` without an id falls through to the `$` route of the
 * frame.
 */
const WorkspaceAppFilesFile_idRoute = route(
  WorkspaceAppRoute,
  'files/$file_id',
  screen(() => import('./documents/screens/DocRoute.tsx')),
)
const WorkspaceAppMeetingPrepsIndexRoute = route(
  WorkspaceAppRoute,
  'meeting-preps/',
  screen(() => import('./scheduling/screens/preps/MeetingPrepsScreen.tsx')),
)
const WorkspaceAppMeetingPrepsMeeting_prep_idRoute = route(
  WorkspaceAppRoute,
  'meeting-preps/$meeting_prep_id',
  screen(() => import('./scheduling/screens/preps/MeetingPrepPage.tsx')),
)
const WorkspaceAppProjectsIndexRoute = route(
  WorkspaceAppRoute,
  'projects/',
  screen(() => import('./projects/screens/ProjectsPage.tsx')),
)
/**
 * The other addresses of a project are siblings of this one, with no layout shared between them.
 * Whatever should surround all of them has to be drawn by each page.
 */
const WorkspaceAppProjectsProject_idIndexRoute = route(
  WorkspaceAppRoute,
  'projects/$project_id/',
  screen(() => import('./projects/screens/ProjectOverviewRoute.tsx')),
)
/**
 * Activity has no page of its own: `/acme/projects/7/activity` becomes
 * `/acme/projects/7?section=activity#activity`, which the project's index route matches. The
 * target must be a full path from the root, workspace included.
 */
const WorkspaceAppProjectsProject_idActivityRoute = redirection(
  WorkspaceAppRoute,
  'projects/$project_id/activity',
  ({ workspace, project_id }) => `/${workspace}/projects/${project_id}?section=activity#activity`,
)
const WorkspaceAppProjectsProject_idReportsRoute = route(
  WorkspaceAppRoute,
  'projects/$project_id/reports',
  screen(() => import('./projects/screens/ProjectReportsRoute.tsx')),
)
const WorkspaceAppProjectsProject_idTasksRoute = route(
  WorkspaceAppRoute,
  'projects/$project_id/tasks',
  screen(() => import('./projects/screens/ProjectTasksRoute.tsx')),
)
/**
 * `/acme/projects/7/timeline` becomes `/acme/projects/7/tasks?view=timeline`, so the tasks route
 * takes over and gets the view as a search value.
 */
const WorkspaceAppProjectsProject_idTimelineRoute = redirection(
  WorkspaceAppRoute,
  'projects/$project_id/timeline',
  ({ workspace, project_id }) => `/${workspace}/projects/${project_id}/tasks?view=timeline`,
)
const WorkspaceAppRecordingsIndexRoute = route(
  WorkspaceAppRoute,
  'recordings/',
  screen(() => import('./recordings/screens/RecordingsPage.tsx')),
)
const WorkspaceAppRecordingsRecording_idRoute = route(
  WorkspaceAppRoute,
  'recordings/$recording_id',
  screen(() => import('./recordings/screens/RecordingPage.tsx')),
)
/**
 * One route with two fixed segments. `/acme/reports` alone matches nothing here and ends at the
 * `$` route.
 */
const WorkspaceAppReportsTasksRoute = route(
  WorkspaceAppRoute,
  'reports/tasks',
  screen(() => import('./tasks/screens/TaskReportsPage.tsx')),
)
const WorkspaceAppTasksIndexRoute = route(
  WorkspaceAppRoute,
  'tasks/',
  screen(() => import('./tasks/screens/TasksPage.tsx')),
)
const WorkspaceAppTasksTask_idRoute = route(
  WorkspaceAppRoute,
  'tasks/$task_id',
  screen(() => import('./tasks/screens/TaskPage.tsx')),
)
/**
 * Unlike the routes made by `redirection`, this one loads and renders a component, so nothing is
 * decided in `beforeLoad`.
 */
const WorkspaceAppTeamsTeamRoute = route(
  WorkspaceAppRoute,
  'teams/$team',
  screen(() => import('./workspaces/screens/teams/TeamRedirect.tsx')),
)

/**
 * A real layout, unlike the flat project routes: the search pages are its children and appear
 * where it renders its outlet. It can stay mounted while one moves between them.
 */
const WorkspaceAppSearchRouteRoute = route(
  WorkspaceAppRoute,
  'search',
  screen(() => import('./search/screens/SearchRouteLayout.tsx')),
)
/**
 * Paths of children are relative: `/` is `/acme/search`, and `tasks` below is
 * `/acme/search/tasks`, a different route from `/acme/tasks`.
 */
const WorkspaceAppSearchIndexRoute = route(
  WorkspaceAppSearchRouteRoute,
  '/',
  screen(() => import('./search/screens/WorkspaceSearchPage.tsx')),
)
const WorkspaceAppSearchTasksRoute = route(
  WorkspaceAppSearchRouteRoute,
  'tasks',
  screen(() => import('./tasks/screens/TaskSearchPage.tsx')),
)
const WorkspaceAppSearchProjectsRoute = route(
  WorkspaceAppSearchRouteRoute,
  'projects',
  screen(() => import('./projects/screens/ProjectSearchPage.tsx')),
)
const WorkspaceAppSearchRecordingsRoute = route(
  WorkspaceAppSearchRouteRoute,
  'recordings',
  screen(() => import('./recordings/screens/RecordingSearchPage.tsx')),
)
const WorkspaceAppSearchContactsRoute = route(
  WorkspaceAppSearchRouteRoute,
  'contacts',
  screen(() => import('./directory/screens/ContactSearchPage.tsx')),
)
const WorkspaceAppSearchCompaniesRoute = route(
  WorkspaceAppSearchRouteRoute,
  'companies',
  screen(() => import('./directory/screens/CompanySearchPage.tsx')),
)
const WorkspaceAppSearchFilesRoute = route(
  WorkspaceAppSearchRouteRoute,
  'files',
  screen(() => import('./library/screens/FileSearchPage.tsx')),
)

// The frame stays around an unknown address.
const WorkspaceAppUnknownRoute = route(WorkspaceAppRoute, '$', NotFoundView)

/**
 * A sibling of `_app`, so settings are drawn without the workspace's frame. The fixed segment
 * ranks above the frame's `$`, which is why `/acme/settings/nowhere` reaches the unknown route of
 * the settings and not that of the frame.
 */
const WorkspaceSettingsRouteRoute = route(
  WorkspaceRouteRoute,
  'settings',
  screen(() => import('./shell/settings/SettingsRoute.tsx')),
)
/**
 * Fixes the parent, so that a page states just its last segment: `profile` becomes
 * `/acme/settings/profile`.
 */
const settings = (path: string, component: RouteComponent) => route(WorkspaceSettingsRouteRoute, path, component)
/**
 * The redirect sits on the index child and not on the settings route, because `beforeLoad` of a
 * parent runs for its children too: there it would catch `/acme/settings/profile` as well, and
 * `preferences` would redirect to itself.
 */
const WorkspaceSettingsIndexRoute = redirection(
  WorkspaceSettingsRouteRoute,
  '/',
  ({ workspace }) => `/${workspace}/settings/preferences`,
)
const WorkspaceSettingsPreferencesRoute = settings(
  'preferences',
  screen(() => import('./shell/settings/PreferencesPage.tsx')),
)
const WorkspaceSettingsNotificationsRoute = settings(
  'notifications',
  screen(() => import('./shell/settings/NotificationSettingsPage.tsx')),
)
const WorkspaceSettingsProfileRoute = settings(
  'profile',
  screen(() => import('./shell/settings/ProfilePage.tsx')),
)
const WorkspaceSettingsSupportRoute = settings(
  'support',
  screen(() => import('./shell/settings/SupportPage.tsx')),
)
const WorkspaceSettingsWorkspaceRoute = settings(
  'workspace',
  screen(() => import('./workspaces/screens/WorkspaceSettingsPage.tsx')),
)
const WorkspaceSettingsMembersRoute = settings(
  'members',
  screen(() => import('./workspaces/screens/members/MembersSettingsPage.tsx')),
)
const WorkspaceSettingsTeamsRoute = settings(
  'teams',
  screen(() => import('./workspaces/screens/teams/TeamsSettingsPage.tsx')),
)
const WorkspaceSettingsSharingRoute = settings(
  'sharing',
  screen(() => import('./entities/screens/SharingSettingsPage.tsx')),
)
/**
 * The folder of a module does not shape its address: this page comes from `recordings`, later ones
 * from `projects` and `scheduling`, yet all are direct children of `settings`.
 */
const WorkspaceSettingsMeetingsRoute = settings(
  'meetings',
  screen(() => import('./recordings/screens/MeetingsSettingsPage.tsx')),
)
const WorkspaceSettingsSuggestionsRoute = settings(
  'suggestions',
  screen(() => import('./intelligence/screens/SuggestionsSettingsPage.tsx')),
)
const WorkspaceSettingsSummaryTemplatesRoute = settings(
  'summary-templates',
  screen(() => import('./intelligence/screens/SummaryTemplatesSettingsPage.tsx')),
)
const WorkspaceSettingsTaskStatusesRoute = settings(
  'task-statuses',
  screen(() => import('./projects/screens/settings/TaskStatusesSettings.tsx')),
)
const WorkspaceSettingsProjectStatusesRoute = settings(
  'project-statuses',
  screen(() => import('./projects/screens/settings/ProjectStatusesSettings.tsx')),
)
const WorkspaceSettingsProjectUpdatesRoute = settings(
  'project-updates',
  screen(() => import('./projects/screens/settings/ProjectUpdatesSettingsPage.tsx')),
)
const WorkspaceSettingsWorkdayRoute = settings(
  'workday',
  screen(() => import('./projects/screens/settings/WorkdaySettingsPage.tsx')),
)
const WorkspaceSettingsCalendarsRoute = settings(
  'calendars',
  screen(() => import('./scheduling/screens/CalendarSettingsScreen.tsx')),
)

/**
 * `$` takes the whole rest of the address, so `/acme/settings/a/b` ends here too.
 */
const WorkspaceSettingsUnknownRoute = settings('$', NotFoundView)

/**
 * A new route must be listed here as well as declared: without an entry it never matches, even
 * though it names its parent. The order within a list does not decide a match, since the router
 * ranks fixed segments above params and params above `$`; the unknown routes could stand anywhere
 * among their siblings.
 */
const routeTree = RootRoute.addChildren([
  IndexRoute,
  JoinIndexRoute,
  JoinKeyRoute,
  WorkspaceRouteRoute.addChildren([
    WorkspaceLiveRecording_idRoute,
    WorkspaceRecordingBarRecording_idRoute,
    WorkspaceAppRoute.addChildren([
      WorkspaceAppIndexRoute,
      WorkspaceAppBookingPagesRoute,
      WorkspaceAppBookingsRoute,
      WorkspaceAppLibraryRoute,
      WorkspaceAppNotificationsRoute,
      WorkspaceAppChatIndexRoute,
      WorkspaceAppChatThread_idRoute,
      WorkspaceAppCompaniesIndexRoute,
      WorkspaceAppCompaniesCompany_idRoute,
      WorkspaceAppContactsIndexRoute,
      WorkspaceAppContactsContact_idRoute,
      WorkspaceAppFilesFile_idRoute,
      WorkspaceAppMeetingPrepsIndexRoute,
      WorkspaceAppMeetingPrepsMeeting_prep_idRoute,
      WorkspaceAppProjectsIndexRoute,
      WorkspaceAppProjectsProject_idIndexRoute,
      WorkspaceAppProjectsProject_idActivityRoute,
      WorkspaceAppProjectsProject_idReportsRoute,
      WorkspaceAppProjectsProject_idTasksRoute,
      WorkspaceAppProjectsProject_idTimelineRoute,
      WorkspaceAppRecordingsIndexRoute,
      WorkspaceAppRecordingsRecording_idRoute,
      WorkspaceAppReportsTasksRoute,
      WorkspaceAppTasksIndexRoute,
      WorkspaceAppTasksTask_idRoute,
      WorkspaceAppTeamsTeamRoute,
      WorkspaceAppSearchRouteRoute.addChildren([
        WorkspaceAppSearchIndexRoute,
        WorkspaceAppSearchTasksRoute,
        WorkspaceAppSearchProjectsRoute,
        WorkspaceAppSearchRecordingsRoute,
        WorkspaceAppSearchContactsRoute,
        WorkspaceAppSearchCompaniesRoute,
        WorkspaceAppSearchFilesRoute,
      ]),
      WorkspaceAppUnknownRoute,
    ]),
    WorkspaceSettingsRouteRoute.addChildren([
      WorkspaceSettingsIndexRoute,
      WorkspaceSettingsPreferencesRoute,
      WorkspaceSettingsNotificationsRoute,
      WorkspaceSettingsProfileRoute,
      WorkspaceSettingsSupportRoute,
      WorkspaceSettingsWorkspaceRoute,
      WorkspaceSettingsMembersRoute,
      WorkspaceSettingsTeamsRoute,
      WorkspaceSettingsSharingRoute,
      WorkspaceSettingsMeetingsRoute,
      WorkspaceSettingsSuggestionsRoute,
      WorkspaceSettingsSummaryTemplatesRoute,
      WorkspaceSettingsTaskStatusesRoute,
      WorkspaceSettingsProjectStatusesRoute,
      WorkspaceSettingsProjectUpdatesRoute,
      WorkspaceSettingsWorkdayRoute,
      WorkspaceSettingsCalendarsRoute,
      WorkspaceSettingsUnknownRoute,
    ]),
  ]),
])

/**
 * Without `history` the router uses the browser's own; a caller can pass another, such as one held
 * in memory.
 */
export function createAppRouter(history?: RouterHistory) {
  // `parseSearch` and `stringifySearch` are a pair: one reads the addresses that the other writes,
  // so a change of format concerns both. In the remount rule `workspace` is overwritten after the
  // spread and so does not count: going from `/acme/tasks/1` to `/acme/tasks/2` mounts the page
  // anew, while a change of workspace alone does not by this rule.
  const router = createRouter({
    routeTree,
    history,
    parseSearch,
    stringifySearch,
    // A screen's code is on its way while the pointer still rests on the link.
    defaultPreload: 'intent',
    // A page starts anew for another record: what was typed or asked about one must never reach the other.
    defaultRemountDeps: ({ params }) => ({ ...params, workspace: undefined }),
    defaultPendingComponent: PageLoadingState,
    defaultErrorComponent: RouteErrorView,
    defaultNotFoundComponent: NotFoundView,
  })
  // Both need the finished router, and run before a caller gets hold of it.
  keepPlaces(router)
  focusNewPage(router)
  return router
}
