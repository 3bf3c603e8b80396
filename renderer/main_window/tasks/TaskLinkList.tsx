/*
 * Lists tasks as links with status icon, key and title, for popovers that show subtasks or related
 * tasks.
 */
import * as stylex from '@stylexjs/stylex'
import type { ParentTask } from '~/api/index.ts'
import { Item } from '~/ui/item/Item.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { taskPath } from '../core/links.ts'
import { AppLink } from '../core/navigation/AppLink.tsx'
import { StatusCategoryIcon } from './fields/StatusCategoryIcon.tsx'

/** What a link to a task shows of it. */
export type LinkedTask = Pick<ParentTask, 'id' | 'key' | 'title' | 'status' | 'workspace'>

/**
 * Needs unique ids, as they are the React keys. An empty list draws an empty column, so callers
 * show their own text for that case.
 */
export const TaskLinkList = ({ tasks }: { tasks: readonly LinkedTask[] }) => (
  <Column>
    {tasks.map((task) => (
      <Item key={task.id} size="sm" role="link" render={<AppLink href={taskPath(task)} />}>
        <StatusCategoryIcon category={task.status.category} />
        <Text variant="body3" color="textSecondary" style={styles.key}>
          {task.key}
        </Text>
        <Text variant="body3" color="textPrimary" truncate>
          {task.title}
        </Text>
      </Item>
    ))}
  </Column>
)

/**
 * The key keeps its full width, so a narrow list shortens the title instead.
 */
const styles = stylex.create({ key: { flexShrink: 0 } })
