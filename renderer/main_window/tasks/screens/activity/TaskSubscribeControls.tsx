/*
 * Lets the user subscribe to a task with a toggle and manage the other subscribers in a member
 * picker. Both controls read the same ids from useSharedList and change them through its choose
 * function, so a click on one shows in the other. The shared list is given the stored subscribers,
 * a way to read them afresh and a way to save, and saving sends the complete list of ids.
 */
import { useLingui } from '@lingui/react/macro'
import { BellIcon } from '@phosphor-icons/react/Bell'
import type { Id, TaskSubscriber } from '~/api/index.ts'
import { Row } from '~/ui/layout/Row.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { Toggle } from '~/ui/toggle/Toggle.tsx'
import { useSharedList } from '../../../core/edits/useSharedList.ts'
import { useReadNow } from '../../../core/query/useReadNow.ts'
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
  const { user } = useSession().session
  const { data: subscribers } = useTaskSubscribersQuery(workspaceId, taskId)
  const readNow = useReadNow()
  const { mutateAsync } = useUpdateTaskSubscribersMutation()
  const path = { workspace_id: workspaceId, task_id: taskId }
  // The default covers the time before the subscribers have loaded, when data is undefined and the
  // list counts as empty.
  const usersOf = (all: readonly TaskSubscriber[] = []) => all.map((subscriber) => subscriber.user)
  const { ids, choose } = useSharedList({
    stored: usersOf(subscribers),
    // Reads the list anew instead of relying on the loaded one. As saving replaces the complete
    // list, ids that others have added in the meantime would otherwise be dropped.
    read: async () => usersOf(await readNow('listTaskSubscribers', { path })),
    save: (user_ids) => mutateAsync({ path, body: { user_ids } }),
    failureTitle: t`Couldn't update subscribers`,
  })
  const isSubscribed = ids.includes(user.id)

  // Until the list has loaded, ids says nothing about who is subscribed, so both controls wait for
  // it.
  const disabled = !subscribers
  return (
    <Row gap="sm" align="center">
      <Toggle
        size="sm"
        variant="outline"
        rounded
        Icon={BellIcon}
        disabled={disabled}
        pressed={isSubscribed}
        onPressedChange={() => {
          // The title is fixed at the click, before ids changes, so the toast names what was asked
          // for. With bao and priya subscribed, linh's first click asks for bao, priya, linh, and
          // the next one filters linh out again.
          const title = isSubscribed ? t`Unsubscribed` : t`Subscribed`
          choose(isSubscribed ? ids.filter((id) => id !== user.id) : [...ids, user.id], () =>
            toasts.add({ title, type: 'success' }),
          )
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
        onValueChange={(chosen) => choose(chosen)}
        extraUsers={usersOf(subscribers)}
        disabled={disabled}
      />
    </Row>
  )
}
