import { useRef, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { BellIcon } from '@phosphor-icons/react/Bell'
import type { Id } from '~/api/index.ts'
import { Row } from '~/ui/layout/Row.tsx'
import { useToastManager } from '~/ui/toast/toast-manager.ts'
import { Toggle } from '~/ui/toggle/Toggle.tsx'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { useSession } from '../../../core/session/session.ts'
import { MemberMultiSelect } from '../../../workspaces/MemberMultiSelect.tsx'
import { useUpdateTaskSubscribersMutation } from '../../taskMutations.ts'
import { useTaskSubscribersQuery } from '../../taskQueries.ts'

export interface TaskSubscribeControlsProps {
  workspaceId: Id
  taskId: Id
}

/** Follows the task, and chooses who else does. */
export function TaskSubscribeControls({ workspaceId, taskId }: TaskSubscribeControlsProps) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  const { user } = useSession().session
  const { data: subscribers, refetch } = useTaskSubscribersQuery(workspaceId, taskId)
  const { mutateAsync } = useUpdateTaskSubscribersMutation()
  const [isChanging, setChanging] = useState(false)
  const lastChange = useRef(Promise.resolve())

  const ids = subscribers?.map((subscriber) => subscriber.user.id) ?? []
  const isSubscribed = ids.includes(user.id)

  /** The request replaces the whole list: whoever has joined since it was read must stay on it. */
  async function send(added: Id[], removed: Id[], successTitle?: string) {
    setChanging(true)
    try {
      const { data: current } = await refetch({ throwOnError: true })
      const latest = current!.map((subscriber) => subscriber.user.id)
      const kept = latest.filter((id) => !removed.includes(id))
      await mutateAsync({
        path: { workspace_id: workspaceId, task_id: taskId },
        body: { user_ids: [...kept, ...added.filter((id) => !latest.includes(id))] },
      })
      if (successTitle) toasts.add({ title: successTitle, type: 'success' })
    } catch (error) {
      showFailure(t`Couldn't update subscribers`, error)
    } finally {
      setChanging(false)
    }
  }

  /** Several people are chosen one after the other, faster than the service answers. */
  function change(added: Id[], removed: Id[], successTitle?: string) {
    lastChange.current = lastChange.current.then(() => send(added, removed, successTitle))
  }

  const disabled = !subscribers
  return (
    <Row gap="sm" align="center">
      <Toggle
        size="sm"
        variant="outline"
        rounded
        Icon={BellIcon}
        disabled={disabled}
        // A disabled one would lose the focus.
        aria-disabled={isChanging}
        pressed={isSubscribed}
        onPressedChange={() => {
          if (isChanging) return
          if (isSubscribed) change([], [user.id], t`Unsubscribed`)
          else change([user.id], [], t`Subscribed`)
        }}
      >
        {isSubscribed ? t`Unsubscribe` : t`Subscribe`}
      </Toggle>
      <MemberMultiSelect
        workspaceId={workspaceId}
        compact
        size="sm"
        contentAlign="end"
        placeholder={t`Manage subscribers`}
        value={ids}
        onValueChange={(chosen) =>
          change(
            chosen.filter((id) => !ids.includes(id)),
            ids.filter((id) => !chosen.includes(id)),
          )
        }
        extraUsers={subscribers?.map((subscriber) => subscriber.user)}
        disabled={disabled}
      />
    </Row>
  )
}
