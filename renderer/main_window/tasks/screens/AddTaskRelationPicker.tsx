/*
 * Creates a relation between the given task and another one in two steps, told apart by whether a
 * kind is chosen yet. The first step lists the kinds, the second searches for a task and leaves
 * out those already related. Picking a task sends the request at once; there is no separate
 * confirmation.
 */
import { useState, type Ref } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Id, Task, TaskRelation, TaskRelationType } from '~/api/index.ts'
import { Command, CommandItem, CommandList } from '~/ui/command/Command.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { TASK_RELATION_LABELS } from '../taskLabels.ts'
import { useCreateTaskRelationMutation } from '../taskMutations.ts'
import { TaskPicker } from './TaskPicker.tsx'

/** Being duplicated is said from the other side. */
const RELATION_CREATE_KINDS: readonly TaskRelationType[] = ['relates_to', 'blocked_by', 'blocking', 'duplicate']

export interface NewTaskRelation {
  /**
   * One end of the new relation; its workspace is also the one searched and written to.
   */
  task: Task
  /** What the task is related to already. */
  relations: readonly TaskRelation[]
}

interface AddTaskRelationPickerProps extends NewTaskRelation {
  /** Gets the focus when the popover opens. */
  kindListRef: Ref<HTMLDivElement>
  /**
   * Runs only after the relation is saved. On failure a toast appears and the picker stays open
   * for another try.
   */
  onClose: () => void
}

/** Asks first how the tasks are related, then to which task. */
export function AddTaskRelationPicker({ task, relations, kindListRef, onClose }: AddTaskRelationPickerProps) {
  const { t, i18n } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync } = useCreateTaskRelationMutation(task)
  const [kind, setKind] = useState<TaskRelationType>()

  // All hooks stand above this return, so that they run in the same order in both steps.
  if (!kind) {
    return (
      <Command shouldFilter={false}>
        <CommandList ref={kindListRef} label={t`Add relation`}>
          {RELATION_CREATE_KINDS.map((choice) => (
            <CommandItem key={choice} value={choice} onSelect={() => setKind(choice)}>
              {i18n._(TASK_RELATION_LABELS[choice])}
            </CommandItem>
          ))}
        </CommandList>
      </Command>
    )
  }

  // A task related in one way is not offered for another either. A relation without a linked task
  // adds undefined, which equals no id.
  const excluded = new Set<Id | undefined>([task.id, ...relations.map(({ linked_task }) => linked_task?.id)])
  // 'Blocking' has no form of its own in the request: if this task A blocks B, it is sent as B
  // blocked_by A, with B in the path and A in the body. Other kinds go out from this task as
  // chosen.
  const add = async (other: Id) => {
    // It is stored with the task that waits.
    const [task_id, related_task_id, relation_type] =
      kind === 'blocking' ? ([other, task.id, 'blocked_by'] as const) : ([task.id, other, kind] as const)
    try {
      await mutateAsync({
        path: { workspace_id: task.workspace_id, task_id },
        body: { related_task_id, relation_type },
      })
      onClose()
    } catch (error) {
      showFailure(t`Couldn't add relation`, error)
    }
  }
  return (
    <Column>
      <Text variant="caption" color="textTertiary" style={styles.kind}>
        {i18n._(TASK_RELATION_LABELS[kind])}
      </Text>
      <TaskPicker
        workspaceId={task.workspace_id}
        filterTask={({ id }) => !excluded.has(id)}
        onSelect={(id) => void add(id)}
      />
    </Column>
  )
}

const styles = stylex.create({ kind: { paddingTop: spacing.md, paddingInline: spacing.lg } })
