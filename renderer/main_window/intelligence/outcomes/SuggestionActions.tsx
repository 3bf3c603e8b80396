/*
 * Shows the buttons for a suggestion and sends its dismissal or restoring. Accepting is left to
 * the caller through onAccept, while the other two go through one helper that addresses the
 * suggestion by workspace, entity, id and type, and turns a rejected request into a failure toast.
 */
import { useLingui } from '@lingui/react/macro'
import { ArrowCounterClockwiseIcon } from '@phosphor-icons/react/ArrowCounterClockwise'
import { CheckIcon } from '@phosphor-icons/react/Check'
import { XIcon } from '@phosphor-icons/react/X'
import type { Suggestion } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import {
  useDismissEntitySuggestionMutation,
  useRestoreEntitySuggestionMutation,
} from '../../entities/entitySuggestions.ts'

export interface SuggestionActionsProps {
  suggestion: Suggestion
  acceptLabel: string
  /** Opens the dialog in which the suggestion is accepted. */
  onAccept: () => void
}

/** What can be done with a suggestion, at the end of its row. */
export function SuggestionActions({ suggestion, acceptLabel, onAccept }: SuggestionActionsProps) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  // Two separate mutations, so that each button shows the loading state of its own request.
  const dismiss = useDismissEntitySuggestionMutation()
  const restore = useRestoreEntitySuggestionMutation()
  const { id, state, suggestion_type, workspace_id, entity_id } = suggestion

  // The row moves at once, and with it go the callbacks of `mutate`.
  const send = ({ mutateAsync }: typeof dismiss, failureTitle: string) =>
    void mutateAsync({
      path: { workspace_id, entity_id },
      body: { suggestion_id: id, suggestion_type },
    }).catch((error: unknown) => showFailure(failureTitle, error))

  // A dismissed suggestion offers restoring alone, so it has to be restored before it can be
  // accepted from here. In any other state accept and dismiss are shown, so the caller decides
  // whether an accepted one gets these actions at all.
  if (state === 'dismissed') {
    return (
      <IconButton
        Icon={ArrowCounterClockwiseIcon}
        label={t`Restore`}
        loading={restore.isPending}
        onClick={() => send(restore, t`Couldn't restore suggestion`)}
      />
    )
  }
  return (
    <>
      <IconButton Icon={CheckIcon} label={acceptLabel} onClick={onAccept} />
      <IconButton
        Icon={XIcon}
        label={t`Dismiss`}
        loading={dismiss.isPending}
        onClick={() => send(dismiss, t`Couldn't dismiss suggestion`)}
      />
    </>
  )
}
