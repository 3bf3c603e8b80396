/*
 * Draws a task as a card with its key, title and editors for its fields, inside the task's context
 * menu. The card is split in two: a frame that takes whatever the drag list and the menu pass to
 * it, and memoized content that depends on the task alone. The copy under the pointer is the same
 * card with a shadow.
 */
import { memo } from 'react'
import { useRender } from '@base-ui/react/use-render'
import { mergeProps } from '@base-ui/react/merge-props'
import * as stylex from '@stylexjs/stylex'
import type { Task } from '~/api/index.ts'
import type { Styled } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { taskPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { openPickerByKey } from '../fields/pickerKeys.ts'
import { TaskContextMenu } from '../TaskContextMenu.tsx'
import { TaskDueDateEditor } from '../fields/TaskDueDateEditor.tsx'
import { TaskAssigneeEditor, TaskEstimateEditor, TaskPriorityEditor, TaskStatusEditor } from '../fields/TaskEditors.tsx'
import { TaskRelationBadges } from '../TaskRelationBadges.tsx'
import { TaskProjectChip } from '../TaskRow.tsx'
import { usePreparedPickers } from '../taskQueries.ts'
import { TeamChip } from '../fields/TeamChip.tsx'

/**
 * Takes `render`, `ref` and all props of a div, because the drag list renders its items through
 * this component and needs to reach the element.
 */
export type TaskBoardCardProps = Styled<useRender.ComponentProps<'div'>> & {
  task: Task
  /** The copy that follows the pointer. */
  overlay?: boolean
}

/**
 * `card` is spread after the key handler, so an `onKeyDown` passed in takes the place of
 * `openPickerByKey` instead of joining it.
 */
export const TaskBoardCard = ({ task, ...card }: TaskBoardCardProps) => (
  <TaskContextMenu task={task}>
    <CardFrame onKeyDown={openPickerByKey} {...card}>
      <CardContent task={task} />
    </CardFrame>
  </TaskContextMenu>
)

function CardFrame({ overlay = false, render, ref, style, ...others }: Omit<TaskBoardCardProps, 'task'>) {
  // `mergeProps` joins class names and styles and chains event handlers, so what comes from
  // outside adds to the card's own look. A plain spread would let a passed `className` replace it.
  return useRender({
    defaultTagName: 'div',
    render,
    ref,
    props: mergeProps<'div'>({ ...stylex.props(styles.card, overlay && styles.overlay, style) }, others),
  })
}

// The frames of all cards are drawn again when one is picked up: what they hold isn't.
const CardContent = memo(function CardContent({ task }: { task: Task }) {
  // Runs in the content, not in the frame, so that picking up a card doesn't repeat it for the
  // others. `memo` compares the task by identity: a changed task has to come as a new object to be
  // drawn.
  usePreparedPickers(task)
  return (
    <>
      <div {...stylex.props(styles.top)}>
        <Text variant="caption" color="textTertiary">
          {task.key}
        </Text>
        <TaskAssigneeEditor compact contentAlign="end" size="sm" task={task} />
      </div>
      <Text as={AppLink} href={taskPath(task)} variant="label2" color="textPrimary" style={styles.title}>
        {task.title}
      </Text>
      <div {...stylex.props(styles.fields)}>
        <span {...stylex.props(styles.editors)}>
          <TaskStatusEditor compact size="sm" contentAlign="start" task={task} />
          <TaskPriorityEditor compact size="sm" contentAlign="start" task={task} />
          <TaskEstimateEditor compact size="sm" contentAlign="start" task={task} />
          <TaskDueDateEditor compact task={task} />
        </span>
        <TeamChip team={task.team} />
        <TaskProjectChip task={task} />
        <TaskRelationBadges task={task} />
      </div>
    </>
  )
})

/**
 * The card being dragged stays in its lane at an opacity of 0.4 while the overlay moves. This
 * hangs on `data-dragging`, which `CardFrame` has to pass on to the element. `anywhere` breaks a
 * long word in a title that would otherwise stick out of the column.
 */
const styles = stylex.create({
  card: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.sm,
    padding: spacing.lg,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.lg,
    backgroundColor: colors.bgBase,
    opacity: { default: 1, ':is([data-dragging])': 0.4 },
  },
  overlay: { boxShadow: shadows.shadowLg, cursor: 'grabbing' },
  top: { display: 'flex', alignItems: 'center', justifyContent: 'space-between', marginInlineEnd: -4 },
  title: { overflowWrap: 'anywhere', textDecorationLine: 'none' },
  // The icons line up with the text, whatever room their buttons take.
  editors: { display: 'inline-flex', alignItems: 'center', marginInlineStart: -6 },
  fields: { display: 'flex', flexWrap: 'wrap', alignItems: 'center', gap: spacing.xs },
})
