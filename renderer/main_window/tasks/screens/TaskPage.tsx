/*
 * Shows a single task as a page, with its actions in the header and its texts, properties and
 * related sections below. TaskRoute takes the id from the route, TaskPage reads the task and
 * chooses between content, loading and error, and TaskContent arranges the sections. What
 * withoutLostData returns, and not the raw query, decides what is shown, in the header as well as
 * in the body. Each section gets the same task object and does its own further loading or saving.
 */
import { useNavigate } from '@tanstack/react-router'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Id, Task } from '~/api/index.ts'
import { AppLayoutContent } from '~/ui/app-layout/AppLayout.tsx'
import { Separator } from '~/ui/layout/Separator.tsx'
import { OlderTextsContext } from '~/ui/field/olderTexts.ts'
import { BelowLoading } from '~/ui/state/BelowLoading.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { colors, contentWidths, radii, spacing } from '~/ui/tokens.stylex'
import { useRouteParam } from '../../core/navigation/routeParams.ts'
import { AppHeader } from '../../core/page/AppHeader.tsx'
import { PageBreadcrumb } from '../../core/page/PageBreadcrumb.tsx'
import { isFromList } from '../../core/query/listedRecord.ts'
import { FOLLOWED, withoutLostData } from '../../core/query/lostAccess.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { DocumentTitle } from '../../core/window/DocumentTitle.tsx'
import { useTaskQuery } from '../taskQueries.ts'
import { TaskActivitySection } from './activity/TaskActivitySection.tsx'
import { ParentTaskLink } from './ParentTaskLink.tsx'
import { TaskActionsMenu } from './TaskActionsMenu.tsx'
import { TaskPropertiesPanel } from './TaskPropertiesPanel.tsx'
import { TaskRelationsSection } from './TaskRelationsSection.tsx'
import { TaskSubtasksSection } from './TaskSubtasksSection.tsx'
import { TaskDescriptionEditor, TaskTitleInput } from './TaskTexts.tsx'
import { TaskWorkContext } from './TaskWorkContext.tsx'
import { RecordErrorState } from '../../entities/RecordErrorState.tsx'

function TaskRoute() {
  const taskId = useRouteParam('task_id')
  return <TaskPage taskId={taskId} />
}

export function TaskPage({ taskId }: { taskId: Id }) {
  const { t } = useLingui()
  const workspace = useWorkspace()
  const navigate = useNavigate()
  const query = useTaskQuery(workspace.id, taskId, FOLLOWED)
  const { data: task, error, isPending } = withoutLostData(query)
  const tasksPath = `/${workspace.url_key}/tasks`

  // The task is tested before isPending, so one that is already there stays visible whatever the
  // query is doing, and the error appears only when there is neither a task nor a pending read.
  // The actions need a task too, so the menu is absent until then. After a deletion the list
  // replaces the current history entry, so that going back doesn't lead to the deleted task.
  return (
    <>
      <DocumentTitle title={task?.title} />
      <AppHeader
        leading={
          <>
            <PageBreadcrumb parents={[{ label: t`Tasks`, href: tasksPath }]} title={task?.key} />
            {task && (
              <TaskActionsMenu
                task={task}
                pageName={task.key}
                onDeleted={() => void navigate({ href: tasksPath, replace: true })}
              />
            )}
          </>
        }
      />
      <AppLayoutContent>
        {task ? (
          <OlderTextsContext value={isFromList(query)}>
            <TaskContent task={task} />
          </OlderTextsContext>
        ) : isPending ? (
          <PageLoadingState label={t`Loading task`} />
        ) : (
          <RecordErrorState title={t`Couldn't load task`} error={error} />
        )}
      </AppLayoutContent>
    </>
  )
}

/**
 * The order of the three blocks is also their order on a narrow page: title, properties, text. The
 * outer BelowLoading covers all that follows the subtasks, the inner one what follows the work
 * context, so relations and activity wait for what loads above them and don't jump when it
 * arrives.
 */
const TaskContent = ({ task }: { task: Task }) => (
  <div {...stylex.props(styles.page)}>
    <div {...stylex.props(styles.main, styles.head)}>
      <TaskTitleInput task={task} />
      {task.parent_task && <ParentTaskLink parent={task.parent_task} />}
    </div>
    <div {...stylex.props(styles.aside)}>
      <div {...stylex.props(styles.panel)}>
        <TaskPropertiesPanel task={task} />
      </div>
    </div>
    <div {...stylex.props(styles.main, styles.body)}>
      <TaskDescriptionEditor task={task} />
      <TaskSubtasksSection task={task} />
      <BelowLoading>
        <TaskWorkContext task={task} />
        <BelowLoading>
          <TaskRelationsSection task={task} />
          <Separator />
          <TaskActivitySection workspaceId={task.workspace_id} taskId={task.id} />
        </BelowLoading>
      </BelowLoading>
    </div>
  </div>
)

const WIDE = contentWidths.from900

/**
 * On a wide page the aside spans '1 / -1', which counts only rows declared in gridTemplateRows:
 * 'auto 1fr' has three lines, so it covers both rows beside head and body. Without that template
 * it would no longer reach down the page, and the sticky panel would have no height to travel in.
 * The frame changes owner as well: narrow, the panel has a border all round; wide, the aside draws
 * a single line at its start.
 */
const styles = stylex.create({
  // The properties stand between title and text, or beside both where there is room.
  page: {
    display: 'grid',
    flexGrow: 1,
    gridTemplateColumns: { default: 'minmax(0, 1fr)', [WIDE]: 'minmax(0, 1fr) 300px' },
    gridTemplateRows: { default: 'auto auto 1fr', [WIDE]: 'auto 1fr' },
  },
  main: {
    display: 'flex',
    flexDirection: 'column',
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: 720,
    marginInline: 'auto',
    paddingInline: spacing.xl3,
  },
  head: { gap: spacing.md, paddingTop: spacing.xl4 },
  body: { gap: spacing.xl3, paddingBlock: spacing.xl },
  aside: {
    gridRow: { default: 'auto', [WIDE]: '1 / -1' },
    gridColumn: { default: 'auto', [WIDE]: 2 },
    paddingInline: { default: spacing.xl3, [WIDE]: 0 },
    borderInlineStartWidth: { default: 0, [WIDE]: 1 },
    borderInlineStartStyle: 'solid',
    borderInlineStartColor: colors.borderSubtle,
  },
  panel: {
    position: { default: 'static', [WIDE]: 'sticky' },
    top: 0,
    boxSizing: 'border-box',
    maxWidth: { default: 672, [WIDE]: 'none' },
    marginBlockStart: { default: spacing.xl, [WIDE]: 0 },
    marginInline: { default: 'auto', [WIDE]: 0 },
    padding: spacing.xl,
    borderWidth: { default: 1, [WIDE]: 0 },
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: { default: radii.lg, [WIDE]: 0 },
  },
})

/**
 * TaskPage is exported on its own above, for use with an id that doesn't come from the route.
 */
export { TaskRoute as component }
