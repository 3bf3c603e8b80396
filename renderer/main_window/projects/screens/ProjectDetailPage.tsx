/*
 * Frames a project's page: window title, header with breadcrumb, actions menu and favorite button,
 * and the tabs. The project is read once here and handed down to the tab contents, which appear
 * only when it is there. Tabs are routes, so choosing one navigates, and a variable outside the
 * components carries keyboard focus from one page to the next.
 */
import { Suspense, useEffect, useRef } from 'react'
import { useNavigate } from '@tanstack/react-router'
import { useLingui } from '@lingui/react/macro'
import { StarIcon } from '@phosphor-icons/react/Star'
import * as stylex from '@stylexjs/stylex'
import type { Id, Project } from '~/api/index.ts'
import { AppLayoutContent } from '~/ui/app-layout/AppLayout.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { OlderTextsContext } from '~/ui/field/olderTexts.ts'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { Tab, Tabs, TabsList, TabsPanel } from '~/ui/tabs/Tabs.tsx'
import { colors, spacing } from '~/ui/tokens.stylex'
import { AppHeader } from '../../core/page/AppHeader.tsx'
import { lazySoon } from '../../core/page/lazySoon.ts'
import { PageBreadcrumb } from '../../core/page/PageBreadcrumb.tsx'
import { isFromList } from '../../core/query/listedRecord.ts'
import { FOLLOWED, withoutLostData } from '../../core/query/lostAccess.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { DocumentTitle } from '../../core/window/DocumentTitle.tsx'
import { useToggleProjectFavorite } from '../projectMutations.ts'
import { useProjectQuery } from '../projectQueries.ts'
import { ProjectActionsMenu } from '../ProjectActionsMenu.tsx'
import { ProjectOverviewTab } from './ProjectOverviewTab.tsx'
import { ProjectTasksTab } from './tasks/ProjectTasksTab.tsx'
import { RecordErrorState } from '../../entities/RecordErrorState.tsx'

/** Its charts are larger than the rest of the page. */
const ProjectReportsTab = lazySoon(() =>
  import('./reports/ProjectReportsTab.tsx').then((module) => module.ProjectReportsTab),
)

export type ProjectPageTab = 'overview' | 'tasks' | 'reports'

export interface ProjectDetailPageProps {
  projectId: Id
  tab: ProjectPageTab
  /** Scrolls to what has happened in the project. */
  focusActivity?: boolean
}

/** The frame around the three sides of a project, each of which is a page of its own. */
export function ProjectDetailPage({ projectId, tab, focusActivity = false }: ProjectDetailPageProps) {
  const { t } = useLingui()
  const workspace = useWorkspace()
  const navigate = useNavigate()
  const query = useProjectQuery(workspace.id, projectId, FOLLOWED)
  const { data: project, error, isPending } = withoutLostData(query)
  // Also the base of the tab paths. With the url_key 'acme' and the project 'p1', the list is
  // /acme/projects and the tasks tab /acme/projects/p1/tasks.
  const listPath = `/${workspace.url_key}/projects`

  const content = () => {
    // Data comes before errors: a project at hand is shown even if the latest read of it failed.
    if (project) {
      return (
        <OlderTextsContext value={isFromList(query)}>
          <TabsPanel value="overview">
            <ProjectOverviewTab project={project} isRead={query.isFetchedAfterMount} focusActivity={focusActivity} />
          </TabsPanel>
          <TabsPanel value="reports">
            <Suspense fallback={<PageLoadingState />}>
              <ProjectReportsTab project={project} />
            </Suspense>
          </TabsPanel>
        </OlderTextsContext>
      )
    }
    // Reached only without a project, for the tasks tab too, so that tab shares these loading and
    // error states.
    return isPending ? (
      <PageLoadingState label={t`Loading project`} />
    ) : (
      <RecordErrorState title={t`Couldn't load project`} error={error} />
    )
  }

  // The tasks tab fills the height itself and stands outside AppLayoutContent, while everything
  // else goes inside it. Header parts that need the project are left out until it is known. After
  // a deletion the list replaces this page in the history, so going back doesn't lead to the
  // deleted project.
  return (
    <>
      <DocumentTitle title={project?.name} />
      <AppHeader
        leading={
          <>
            <PageBreadcrumb parents={[{ label: t`Projects`, href: listPath }]} title={project?.name} />
            {project && (
              <ProjectActionsMenu
                project={project}
                pageName={project.name}
                onDeleted={() => void navigate({ href: listPath, replace: true })}
              />
            )}
          </>
        }
        actions={project && <ProjectFavoriteButton project={project} />}
      />
      <ProjectTabs projectPath={`${listPath}/${projectId}`} tab={tab}>
        {project && tab === 'tasks' ? (
          <TabsPanel value="tasks" style={styles.filling}>
            <ProjectTasksTab project={project} />
          </TabsPanel>
        ) : (
          <AppLayoutContent>{content()}</AppLayoutContent>
        )}
      </ProjectTabs>
    </>
  )
}

/**
 * Icon weight, label and color all follow is_favorite from the project passed in. The button keeps
 * no state of its own, so it changes when that project does.
 */
function ProjectFavoriteButton({ project }: { project: Project }) {
  const { t } = useLingui()
  const toggle = useToggleProjectFavorite(project)
  const { is_favorite } = project
  return (
    <IconButton
      variant="outline"
      Icon={StarIcon}
      iconWeight={is_favorite ? 'fill' : 'regular'}
      label={is_favorite ? t`Remove from favorites` : t`Add to favorites`}
      onClick={toggle}
      style={is_favorite && styles.favorite}
    />
  )
}

interface ProjectTabsProps {
  projectPath: string
  tab: ProjectPageTab
  children: React.ReactNode
}

/** Each tab is another page, which would leave the keyboard at its beginning. */
let tabHadFocus = false

/**
 * Draws the tab list and translates a choice into navigation. The selected tab comes from the
 * route through props, never from local state.
 */
function ProjectTabs({ projectPath, tab, children }: ProjectTabsProps) {
  const { t } = useLingui()
  const navigate = useNavigate()
  const list = useRef<HTMLDivElement>(null)
  useEffect(() => {
    // Runs once on mount, after open on the previous page has set the variable. Focus goes to the
    // selected tab without scrolling the page to it.
    if (tabHadFocus) list.current?.querySelector<HTMLElement>('[aria-selected=true]')?.focus({ preventScroll: true })
    // Cleared after use, or a later project page opened by other means would take the focus as
    // well.
    tabHadFocus = false
  }, [])

  const open = (next: ProjectPageTab) => {
    // Has to be noted before navigating, while the old tab list is still in the document. Without
    // a list element it counts as false.
    tabHadFocus = list.current?.contains(document.activeElement) ?? false
    // The overview has no segment of its own, the other tabs append their name. Replacing the
    // entry keeps tab changes out of the history, so going back leaves the project.
    void navigate({ href: next === 'overview' ? projectPath : `${projectPath}/${next}`, replace: true })
  }
  // With activateOnFocus off, moving between tabs by arrow key doesn't navigate until one is
  // chosen.
  return (
    <Tabs value={tab} onValueChange={open} style={styles.tabs}>
      <TabsList ref={list} activateOnFocus={false} style={styles.list}>
        <Tab value="overview">{t`Overview`}</Tab>
        <Tab value="tasks">{t`Tasks`}</Tab>
        <Tab value="reports">{t`Reports`}</Tab>
      </TabsList>
      {children}
    </Tabs>
  )
}

const styles = stylex.create({
  tabs: { flexGrow: 1, gap: 0, minHeight: 0 },
  list: { flexShrink: 0, paddingInline: spacing.md, borderBottomColor: colors.borderSubtle },
  filling: { display: 'flex', flexDirection: 'column', flexGrow: 1, minHeight: 0 },
  favorite: { color: colors.favorite },
})
