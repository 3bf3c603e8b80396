import * as stylex from '@stylexjs/stylex'
import type { Task } from '~/api/index.ts'
import { RowBoundary } from '~/ui/long-list/RowBoundary.tsx'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import type { ColumnProps } from '~/ui/layout/Column.tsx'
import { useSteadyRows } from '~/ui/popover/useSteadyRows.ts'
import { colors } from '~/ui/tokens.stylex'
import { TaskRow, type TaskRowProps } from './TaskRow.tsx'
import { moveAmongTasks, taskStop } from './view/moveAmongTasks.ts'
import { useTaskFocus } from './view/useTaskFocus.ts'

interface TaskRowListProps extends Pick<ColumnProps, 'gap'> {
  tasks: readonly Task[]
  /** How each row looks, and what else it shows. */
  row?: (task: Task, index: number) => Omit<TaskRowProps, 'task'>
}

/** A stop of the Tab key, from which arrow keys lead on. */
export const TaskStopRow = (props: TaskRowProps) => <TaskRow {...taskStop(props.task)} {...props} style={styles.row} />

/** Tasks among other things of a page: one stop of the Tab key, and arrow keys from one to the next. */
export function TaskRowList({ tasks, row, gap }: TaskRowListProps) {
  const rows = useSteadyRows(tasks)
  const focus = useTaskFocus(rows)
  return (
    <ItemGroup {...focus} gap={gap} onKeyDownCapture={moveAmongTasks} style={styles.list}>
      {rows.map((task, index) => (
        <RowBoundary key={task.id}>
          <TaskStopRow {...row?.(task, index)} task={task} />
        </RowBoundary>
      ))}
    </ItemGroup>
  )
}

const styles = stylex.create({
  list: { outline: 'none' },
  row: { outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` }, outlineOffset: -1 },
})
