/*
 * Forms and dialogs that create, edit and delete one team. The create and edit dialogs wrap a form
 * in RequestDialog; the form holds the draft, shows it through TeamFields, and hands
 * useDialogRequest a send function together with what to say on success or failure. Creating keeps
 * its draft in local state and suggests a key from the name, while editing takes its values and
 * changes from useDialogEdits. Deleting has no draft and goes through ConfirmDialog.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id, Team } from '~/api/index.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useDialogEdits } from '../../../core/edits/useEdits.ts'
import { ConfirmDialog } from '../../../core/page/ConfirmDialog.tsx'
import { useDialogRequest } from '../../../core/page/requestDialog.ts'
import { RequestDialog, RequestForm, type RequestDialogProps } from '../../../core/page/RequestDialog.tsx'
import { useCreateTeamMutation, useDeleteTeamMutation, useUpdateTeamMutation } from '../../teamHooks.ts'
import { isTeamComplete, TEAM_FIELDS, TeamFields, type TeamDraft } from './TeamFields.tsx'
import { deriveTeamKey } from './teamKey.ts'

/**
 * The two props that the create and edit dialogs pass on untouched with the spread.
 */
type OpenState = Pick<RequestDialogProps, 'open' | 'onOpenChange'>

export const CreateTeamDialog = ({ workspaceId, ...dialog }: OpenState & { workspaceId: Id }) => (
  <RequestDialog {...dialog}>
    <CreateTeamForm workspaceId={workspaceId} />
  </RequestDialog>
)

/**
 * The draft lives here rather than in CreateTeamDialog, so it lasts as long as RequestDialog keeps
 * its children mounted.
 */
function CreateTeamForm({ workspaceId }: { workspaceId: Id }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync } = useCreateTeamMutation()
  const [draft, setDraft] = useState<TeamDraft>({ name: '', key: '', accessory: null, private: false })
  const [keyEdited, setKeyEdited] = useState(false)

  function change(changes: Partial<TeamDraft>): void {
    // An emptied key follows the name again.
    if (changes.key !== undefined) setKeyEdited(changes.key !== '')
    // Only a change of the name suggests a key, and only until the user has typed one: "Product
    // Design" gives PDO. A change of icon or visibility leaves the key alone.
    const derived = changes.name !== undefined && !keyEdited ? { key: deriveTeamKey(changes.name) } : {}
    // The incoming changes are spread last, so a value the user gives wins over the derived one.
    setDraft({ ...draft, ...derived, ...changes })
  }
  const request = useDialogRequest({
    // Spaces around the name are cut off only here, so the user can still type a space between two
    // words. isTeamComplete has already made sure that something is left.
    send: () => mutateAsync({ path: { workspace_id: workspaceId }, body: { ...draft, name: draft.name.trim() } }),
    fields: TEAM_FIELDS,
    failureTitle: t`Couldn't create team`,
    onSuccess: ({ name: teamName }) =>
      toasts.add({ title: t`Team created`, description: t`"${teamName}" is ready to use.`, type: 'success' }),
  })
  return (
    <RequestForm
      request={request}
      title={t`Create team`}
      description={t`Create a team to organize members and work.`}
      submitLabel={t`Create team`}
      canSubmit={isTeamComplete(draft)}
    >
      <TeamFields draft={draft} onChange={change} />
    </RequestForm>
  )
}

export const EditTeamDialog = ({ team, ...dialog }: OpenState & { team: Team }) => (
  <RequestDialog {...dialog}>
    <EditTeamForm team={team} />
  </RequestDialog>
)

/**
 * Nothing here derives a key, so renaming an existing team leaves its key as it was.
 */
function EditTeamForm({ team }: { team: Team }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync } = useUpdateTeamMutation(team)
  // `private` is a reserved word in modules and can't name a variable, hence isPrivate.
  const { name, key, accessory, private: isPrivate } = team
  const { values, changes, isChanged, set } = useDialogEdits<TeamDraft>(`team:${team.id}`, {
    name,
    key,
    accessory,
    private: isPrivate,
  })
  const request = useDialogRequest({
    // The body is the changes, not the whole of values, and both ids come from the team itself.
    send: () => mutateAsync({ path: { workspace_id: team.workspace_id, team_id: team.id }, body: changes }),
    fields: TEAM_FIELDS,
    failureTitle: t`Couldn't update team`,
    onSuccess: () => toasts.add({ title: t`Team updated`, type: 'success' }),
  })
  return (
    <RequestForm
      request={request}
      title={t`Edit team`}
      description={t`Update details for this team.`}
      submitLabel={t`Save changes`}
      canSubmit={isTeamComplete(values) && isChanged}
    >
      <TeamFields draft={values} onChange={set} />
    </RequestForm>
  )
}

interface DeleteTeamDialogProps {
  team: Team
  open: boolean
  onOpenChange: (open: boolean) => void
}

export function DeleteTeamDialog({ team, ...dialog }: DeleteTeamDialogProps) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync } = useDeleteTeamMutation(team)
  // Taken out of the team so that the translated message gets a placeholder called name; Lingui's
  // macro would number a member expression such as team.name.
  const { name } = team
  return (
    <ConfirmDialog
      {...dialog}
      title={t`Delete ${name}?`}
      description={t`Members will lose access to this team's work. This can't be undone.`}
      confirmLabel={t`Delete team`}
      send={() => mutateAsync({ path: { workspace_id: team.workspace_id, team_id: team.id } })}
      failureTitle={t`Couldn't delete team`}
      onSuccess={() => toasts.add({ title: t`Team deleted`, type: 'success' })}
    />
  )
}
