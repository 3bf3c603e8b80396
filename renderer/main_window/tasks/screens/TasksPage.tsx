/*
 * Lays out the tasks page for the current workspace. useTaskView is called once, here, and the
 * view it returns goes to both the toolbar and the content, so the two work on the same state.
 */
import { useLingui } from '@lingui/react/macro'
import { AppPage } from '../../core/page/AppPage.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { CreateTaskDialog } from '../CreateTaskDialog.tsx'
import { TaskViewContent } from '../view/TaskViewContent.tsx'
import { TaskViewToolbar } from '../view/TaskViewToolbar.tsx'
import { useTaskView } from '../view/useTaskView.ts'

function TasksPage() {
  const { t } = useLingui()
  const view = useTaskView(useWorkspace().id)
  return (
    <AppPage title={t`Tasks`} actions={<CreateTaskDialog />} toolbar={<TaskViewToolbar view={view} />}>
      <TaskViewContent view={view} />
    </AppPage>
  )
}

export { TasksPage as component }
