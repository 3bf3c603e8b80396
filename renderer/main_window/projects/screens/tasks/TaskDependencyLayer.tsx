/*
 * Hands the dependencies between tasks to the general relation layer of the timeline, and turns a
 * newly drawn line into a stored "blocked_by" relation. A candidate goes through
 * dependencyEndpoints both when it is judged and when it is created, so the two agree on which
 * task blocks which. The relation is written under the blocked task, which is why that task's
 * can_update decides.
 */
import { useMemo } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { useCreateTaskRelationInWorkspaceMutation } from '../../../tasks/taskMutations.ts'
import type { RelationCandidate } from '../timeline/relationGeometry.ts'
import { TimelineRelationLayer } from '../timeline/TimelineRelationLayer.tsx'
import type { RelationLayerArguments } from '../timeline/TimelineView.tsx'
import { dependencyEndpoints, type TaskDependency } from './taskDependencies.ts'
import { TaskDependencyDialog } from './TaskDependencyDialog.tsx'
import type { TaskTimelineItem } from './taskTimelineItem.ts'

export interface TaskDependencyLayerProps extends RelationLayerArguments<TaskTimelineItem> {
  relations: readonly TaskDependency[]
  workspaceId: Id
}

/**
 * The order counts: B blocking A gives "B:A", so the opposite line, "A:B", isn't taken for a
 * duplicate.
 */
const pairOf = (blockerId: Id, blockedId: Id) => `${blockerId}:${blockedId}`
const canUpdate = ({ task }: TaskTimelineItem) => task.capabilities.can_update

/** Shows which task waits for which, and lets the user say so by a line from one to the other. */
export function TaskDependencyLayer({ relations, workspaceId, ...layer }: TaskDependencyLayerProps) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync } = useCreateTaskRelationInWorkspaceMutation(workspaceId)
  const { items } = layer
  // A line begun at an end needs another task that can be updated, as its own task would be the
  // blocker. If only one task is updatable, that one gets 1 > 1 and can't begin there, while the
  // others get 1 > 0.
  const updatableCount = useMemo(() => items.filter(canUpdate).length, [items])
  const existing = useMemo(
    () => new Set(relations.map(({ sourceItemId, targetItemId }) => pairOf(sourceItemId, targetItemId))),
    [relations],
  )

  async function create(candidate: RelationCandidate<TaskTimelineItem>): Promise<void> {
    const endpoints = dependencyEndpoints(candidate)
    // Start to start, or end to end, says nothing about order, so nothing is sent.
    if (!endpoints) return
    try {
      await mutateAsync({
        path: { workspace_id: workspaceId, task_id: endpoints.blocked.id },
        body: { relation_type: 'blocked_by', related_task_id: endpoints.blocker.id },
      })
    } catch (error) {
      // The failure is caught here, since onCreateRelation discards the promise with void and
      // nobody else would hear of it.
      showFailure(t`Couldn't add relation`, error)
    }
  }

  return (
    <TimelineRelationLayer
      {...layer}
      relations={relations}
      canStartRelation={(item, side) =>
        // The task that waits is the one that is changed.
        side === 'start' ? canUpdate(item) : updatableCount > (canUpdate(item) ? 1 : 0)
      }
      canCreateRelation={(candidate) => {
        const endpoints = dependencyEndpoints(candidate)
        if (!endpoints || !canUpdate(endpoints.blocked)) return false
        return !existing.has(pairOf(endpoints.blocker.id, endpoints.blocked.id))
      }}
      onCreateRelation={(candidate) => void create(candidate)}
      renderRelationDialog={({ relation, open, onOpenChange }) => (
        <TaskDependencyDialog key={relation.id} {...{ relation, open, onOpenChange, workspaceId }} />
      )}
    />
  )
}
