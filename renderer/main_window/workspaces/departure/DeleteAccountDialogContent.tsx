/*
 * Fills the dialog in which a user deletes their account: which workspaces go with it, what must
 * be settled first, and a field for their email. The parent supplies the departures, which are
 * sorted here into workspaces to be deleted and unsettled ones, the latter drawn by the parent
 * through `renderWorkspace`. Until departures arrive, a loading or error state stands above the
 * field. The typed text is the one piece of state kept here, and together with `canDelete` it
 * unlocks the footer's confirmation.
 */
import { useEffect, useRef, useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { WorkspaceDeparturePreview } from '~/api/index.ts'
import { AlertDialogDescription, AlertDialogTitle } from '~/ui/alert/AlertDialog.tsx'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { Field, FieldLabel } from '~/ui/field/Field.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { Item } from '~/ui/item/Item.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { SensitiveActionFooter } from '../../core/auth/SensitiveActionDialog.tsx'
import type { SensitiveActionState } from '../../core/auth/useSensitiveAction.ts'
import { DeparturePreviewState, type DeparturePreviewStateProps } from './DeparturePreviewState.tsx'
import { isDepartureBlocked, needsDepartureSuccessor } from './departureRules.ts'

export interface DeleteAccountDialogContentProps extends Omit<DeparturePreviewStateProps, 'error'> {
  email: string
  /** What deleting the account does to each of the user's workspaces. */
  departures: WorkspaceDeparturePreview[] | undefined
  /**
   * Shown while departures are missing and nothing is loading; when it is left out, a general
   * sentence about workspaces takes its place.
   */
  error?: string
  /** A workspace that needs something to be settled first. */
  renderWorkspace: (departure: WorkspaceDeparturePreview) => ReactNode
  /**
   * Decided by the parent. False locks the email field as well as the confirmation, so nobody can
   * type ahead of an unsettled workspace.
   */
  canDelete: boolean
  action: SensitiveActionState
}

/** Inside a `SensitiveActionDialog`. The user types their address, since nothing brings the account back. */
export function DeleteAccountDialogContent({
  email,
  departures,
  loading,
  error,
  onRetry,
  renderWorkspace,
  canDelete,
  action,
}: DeleteAccountDialogContentProps) {
  const { t } = useLingui()
  const [confirmation, setConfirmation] = useState('')
  const isDisabled = !canDelete || action.isPending || action.verifying
  const input = useRef<HTMLInputElement>(null)
  // It comes next as soon as it can be filled in, but takes nobody away from the choice of a new owner.
  useEffect(() => {
    // Choosing an owner can be the very step that unlocks the field, and taking the focus then
    // would pull the user out of the picker.
    const isChoosing = document.activeElement?.matches('[role=combobox]')
    // The field may lock and unlock again around a request. Text typed before that stays, and then
    // the focus is left where it is.
    if (!isDisabled && !isChoosing && input.current?.value === '') input.current.focus()
  }, [isDisabled])
  // Outer spaces and the case of letters don't count: " ABC " typed for "abc" confirms.
  const isConfirmed = confirmation.trim().toLowerCase() === email.toLowerCase()
  const deleted = departures?.filter(({ outcome }) => outcome === 'delete_workspace') ?? []
  // No workspace stands in both lists, since `delete_workspace` is neither blocked nor in need of
  // a successor. One that is simply left, with no shared items, appears in neither.
  const unsettled = departures?.filter((each) => isDepartureBlocked(each) || needsDepartureSuccessor(each)) ?? []
  return (
    <>
      <AlertDialogTitle>{t`Delete account?`}</AlertDialogTitle>
      <AlertDialogDescription>
        {t`Your account and private data will be permanently deleted. This can't be undone.`}
      </AlertDialogDescription>
      {!departures && (
        <DeparturePreviewState loading={loading} error={error ?? t`Couldn't load workspaces`} onRetry={onRetry} />
      )}
      {deleted.length > 0 && (
        <Column gap="xs">
          <Text variant="label2">{t`Workspaces to delete`}</Text>
          <ItemGroup>
            {deleted.map(({ workspace }) => (
              <Item key={workspace.id} role="listitem" size="sm">
                <Avatar size="sm" shape="rounded" name={workspace.name} autoColor />
                <ItemContent>
                  <ItemTitle>{workspace.name}</ItemTitle>
                </ItemContent>
              </Item>
            ))}
          </ItemGroup>
        </Column>
      )}
      {unsettled.map((departure) => (
        <div key={departure.workspace.id}>{renderWorkspace(departure)}</div>
      ))}
      <Field name="confirmation">
        <FieldLabel>{t`Type your email to confirm`}</FieldLabel>
        <TextInput
          ref={input}
          value={confirmation}
          onValueChange={setConfirmation}
          placeholder={email}
          autoComplete="off"
          disabled={isDisabled}
        />
      </Field>
      <SensitiveActionFooter action={action} confirmLabel={t`Delete account`} canConfirm={canDelete && isConfirmed} />
    </>
  )
}
