/*
 * Lets the user pick the member who takes over shared items. The parent owns the choice as a whole
 * user, while the picker works with ids, so each change is translated back by looking the id up in
 * the offered options. Failures to load members are reported as toasts.
 */
import { useEffect, useEffectEvent } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { Field, FieldLabel } from '~/ui/field/Field.tsx'
import { SearchPicker } from '~/ui/select/SearchPicker.tsx'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { UserAvatar, usePickerMembers } from '../usePickerMembers.tsx'
import type { Successor } from './departureRules.ts'

export interface WorkspaceSuccessorPickerProps {
  workspaceId: Id
  /** Whoever departs gets nothing. */
  excludedUserIds: readonly Id[]
  value: Successor | null
  /**
   * Gets null when the chosen id has no user among the options.
   */
  onValueChange: (user: Successor | null) => void
  disabled?: boolean
  label?: string
}

export function WorkspaceSuccessorPicker({
  workspaceId,
  excludedUserIds,
  value,
  onValueChange,
  disabled,
  label: givenLabel,
}: WorkspaceSuccessorPickerProps) {
  const { t } = useLingui()
  // Serves both as the visible label and as the trigger's accessible name.
  const label = givenLabel ?? t`New owner for shared items`
  const members = usePickerMembers(workspaceId, [], value ? [value] : [])
  const showFailure = useFailureToast()
  // An effect event reads the current `t` and `showFailure` without being a dependency, so the
  // effect below shows a toast per new error and not per render.
  const showLoadFailure = useEffectEvent((error: unknown) => showFailure(t`Couldn't load members`, error))
  useEffect(() => {
    if (members.error) showLoadFailure(members.error)
  }, [members.error])
  // Options whose value is null belong to no member and stay. With "ann" excluded, null, "ann" and
  // "bao" become null and "bao".
  const options = members.options.filter((option) => option.value === null || !excludedUserIds.includes(option.value))
  return (
    <Field>
      <FieldLabel>{label}</FieldLabel>
      <SearchPicker<Id | null>
        {...members.picker}
        options={options}
        emptyText={t`No members found`}
        value={value?.id ?? null}
        onValueChange={(id) => onValueChange(options.find((option) => option.value === id)?.user ?? null)}
        disabled={disabled}
        trigger={{
          'aria-label': label,
          loading: members.isFirstLoad,
          placeholder: t`Select member`,
          leading: value && <UserAvatar user={value} />,
        }}
      />
    </Field>
  )
}
