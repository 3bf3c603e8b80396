/*
 * Lets the user pick which status of a list is the one for duplicates. The current choice is read
 * from the flag on the given statuses and not kept in local state. A pick runs through choose,
 * which filters out picks that can't or needn't be sent, calls the mutation and reports the
 * outcome in a toast.
 */
import { useLingui } from '@lingui/react/macro'
import type { Id, TaskStatus } from '~/api/index.ts'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent } from '~/ui/select/SelectContent.tsx'
import { SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectTrigger } from '~/ui/select/SelectTrigger.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { SettingsCard, SettingsRow } from '../../../core/page/SettingsPage.tsx'
import { StatusCategoryIcon } from '../../../tasks/fields/StatusCategoryIcon.tsx'
import { useMarkTaskStatusAsDuplicateMutation } from '../../../tasks/taskStatusMutations.ts'

/** Chooses the canceled status of a team to which duplicates move. It shows another one only once the service has it. */
export function DuplicateStatusCard({ statuses }: { statuses: TaskStatus[] }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  const { mutateAsync, isPending } = useMarkTaskStatusAsDuplicateMutation()
  // Undefined when no status has the flag; the select then gets null and shows its placeholder.
  const current = statuses.find(({ is_duplicate }) => is_duplicate)

  // Catches its own failures, which is why the caller can drop the promise with void.
  async function choose(id: Id | null): Promise<void> {
    const status = statuses.find((each) => each.id === id)
    // The select is enabled as soon as one status may be updated, so the right of the picked one
    // is checked here. A null or unknown id finds no status and ends here as well. Comparing by
    // reference works because both come from the same array.
    if (isPending || !status?.capabilities.can_update || status === current) return
    try {
      // The workspace id is taken from the status itself, so the card needs no other input than
      // the list.
      await mutateAsync({ path: { workspace_id: status.workspace_id, task_status_id: status.id } })
      toasts.add({ title: t`Duplicate status updated`, type: 'success' })
    } catch (error) {
      showFailure(t`Couldn't update duplicate status`, error)
    }
  }
  return (
    <SettingsCard>
      <SettingsRow
        title={t`Duplicate status`}
        description={t`Tasks marked as duplicates move to this canceled status.`}
      >
        <Select<Id>
          items={statuses.map(({ id, name }) => ({ value: id, label: name }))}
          value={current?.id ?? null}
          onValueChange={(id) => void choose(id)}
          disabled={isPending || !statuses.some(({ capabilities }) => capabilities.can_update)}
        >
          <SelectTrigger aria-label={t`Duplicate status`} placeholder={t`Select status`} fullWidth={false} />
          <SelectContent align="end">
            {statuses.map(({ id, name }) => (
              <SelectItem key={id} value={id}>
                <StatusCategoryIcon category="canceled" size={16} />
                {name}
              </SelectItem>
            ))}
          </SelectContent>
        </Select>
      </SettingsRow>
    </SettingsCard>
  )
}
