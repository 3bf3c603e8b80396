/*
 * Edits who has access to one item and sends the result as a complete list. ShareAccessForm holds
 * the state: the edited list, the candidates added so far and the search text. ShareAccessEditor
 * only shows it and reports new lists. On saving, the access is read again, the edit is merged
 * into it, an address still in the field is added, and then the list is sent. The steps depend on
 * that order, since each works on the result of the one before.
 */
import { useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { EntityPermissions, PermissionRequest } from '~/api/index.ts'
import { DialogBody } from '~/ui/dialog/Dialog.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { useUnsentDialog } from '~/ui/dialog/unsentDialog.ts'
import { isEmail } from '../../core/limits/validators.ts'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { usePickerSearch } from '../../core/page/useRemotePicker.ts'
import { useApiClient } from '../../core/query/ApiProvider.tsx'
import { findPerson } from '../../workspaces/usePastedPeople.ts'
import { useReplaceEntityPermissionsMutation } from '../entityMutations.ts'
import {
  granteeKey,
  mergePermissions,
  removePermission,
  setPermissionRole,
  toPermissionRequests,
} from '../permissions.ts'
import { GeneralAccessEditor } from './GeneralAccessEditor.tsx'
import { ShareCandidateSearch, type ShareCandidateSearchProps } from './ShareCandidateSearch.tsx'
import {
  lacksAccess,
  toCandidate,
  toGrant,
  toGrantDisplays,
  type GrantDisplays,
  type ShareCandidate,
} from './shareCandidates.ts'
import { ShareDialogFooter, type ItemLinks } from './ShareDialogFooter.tsx'
import { GranteeRow, ShareGrantRow } from './ShareGrantRow.tsx'

export interface ShareAccessFormProps extends ItemLinks {
  access: EntityPermissions
  /** Reads who has access by now. */
  readAgain: () => Promise<EntityPermissions>
  /** The dialog stays open until it knows how the request went. */
  onSavingChange: (isSaving: boolean) => void
}

/** Who has access to an item, to be changed and saved as a whole. */
export function ShareAccessForm({ access, readAgain, onSavingChange, ...links }: ShareAccessFormProps) {
  const { t } = useLingui()
  const { entity } = access
  const saved = toPermissionRequests(access.permissions)
  // Undefined until the first change. Afterwards "from" is the list the editing began with and
  // "to" is the list as it stands now; the merge needs both to tell a removal from a grant that
  // was never there.
  const [edit, setEdit] = useState<{ from: PermissionRequest[]; to: PermissionRequest[] }>()
  // Kept for display only: a grant in the sent form has an id but no name or avatar. Someone who
  // is removed again may stay in here, as the rows follow the permissions.
  const [added, setAdded] = useState<ShareCandidate[]>([])
  const { mutateAsync } = useReplaceEntityPermissionsMutation()
  const client = useApiClient()
  const search = usePickerSearch()
  // A complete address that still stands in the field counts as chosen.
  const typed = search.text.trim()
  // Any edit counts, even one that leads back to the saved list, because edit isn't cleared when
  // the two are equal.
  const isChanged = edit !== undefined || isEmail(typed)

  const { submit, isPending } = useDialogRequest({
    failureTitle: t`Couldn't update access`,
    async send() {
      onSavingChange(true)
      try {
        // Whoever got access meanwhile keeps it.
        const current = toPermissionRequests((await readAgain()).permissions)
        // The address is looked up first, so that a person who can be found is granted access as
        // that person.
        const last = isEmail(typed) ? [toCandidate(await findPerson(client, entity.workspace_id, typed))] : []
        // When only an address was typed there is no edit to merge, and the current list is the
        // base.
        const merged = edit ? mergePermissions(edit.from, edit.to, current) : current
        // The await matters: without it the finally block would report the end of saving while the
        // request is still running. The typed person is checked against the merged list, not the
        // one on screen, so a grant that a colleague added meanwhile isn't sent twice.
        return await mutateAsync({
          path: { workspace_id: entity.workspace_id, entity_id: entity.id },
          body: { permissions: [...merged, ...last.filter(lacksAccess(merged, entity.user)).map(toGrant)] },
        })
      } finally {
        // Also runs when reading or looking up fails, so the dialog isn't held open for good.
        onSavingChange(false)
      }
    },
  })

  useUnsentDialog(isChanged)

  // Keeps the first "from" for all later changes. If it followed a newer "saved", the merge would
  // lose track of what was changed here.
  const change = (to: PermissionRequest[]) => setEdit((known) => ({ from: known?.from ?? saved, to }))
  const permissions = edit?.to ?? saved
  return (
    <>
      <DialogBody>
        <ShareAccessEditor
          access={access}
          search={search}
          permissions={permissions}
          displays={toGrantDisplays(access.permissions, added)}
          onPermissionsChange={change}
          onAdd={(candidates) => {
            // Stored along with the grants, so that the new rows have a name to show at once.
            setAdded((known) => [...known, ...candidates])
            change([...permissions, ...candidates.map(toGrant)])
          }}
          disabled={isPending}
        />
      </DialogBody>
      <ShareDialogFooter {...links} save={isChanged ? { submit: () => void submit(), isPending } : undefined} />
    </>
  )
}

/**
 * The workspace and the owner are left out because they are taken from the access.
 */
interface ShareAccessEditorProps extends Omit<ShareCandidateSearchProps, 'workspaceId' | 'owner'> {
  access: EntityPermissions
  displays: GrantDisplays
  onPermissionsChange: (permissions: PermissionRequest[]) => void
}

function ShareAccessEditor(props: ShareAccessEditorProps) {
  const { access, search, permissions, displays, onPermissionsChange, onAdd, disabled } = props
  const { t } = useLingui()
  const { user: owner, workspace_id } = access.entity
  // Picks the rows of one type in the order of the list. Their callbacks work on the full
  // permissions, not on the filtered rows; otherwise changing a person's role would drop the teams
  // and the general access.
  const rowsOf = (type: 'user' | 'team' | 'email') =>
    permissions
      .filter(({ grantee }) => grantee.type === type)
      .map((permission) => {
        const key = granteeKey(permission.grantee)
        return (
          <ShareGrantRow
            key={key}
            {...{ permission, displays, disabled }}
            onRoleChange={(role) => onPermissionsChange(setPermissionRole(permissions, key, role))}
            onRemove={() => onPermissionsChange(removePermission(permissions, key))}
          />
        )
      })
  const [people, teams, external] = [rowsOf('user'), rowsOf('team'), rowsOf('email')]
  // The owner stands outside the permissions and gets a row without a role menu. People is shown
  // even when empty, Teams and External only when they have rows.
  return (
    <>
      <ShareCandidateSearch workspaceId={workspace_id} {...{ search, owner, permissions, onAdd, disabled }} />
      <Section title={t`People`}>
        {owner && (
          <GranteeRow type="user" name={owner.name} avatarUrl={owner.avatar_url}>
            <Text variant="body3" color="textTertiary">{t`Owner`}</Text>
          </GranteeRow>
        )}
        {people}
      </Section>
      {teams.length > 0 && <Section title={t`Teams`}>{teams}</Section>}
      {external.length > 0 && <Section title={t`External`}>{external}</Section>}
      <Column gap="xs">
        <SectionTitle>{t`General access`}</SectionTitle>
        <GeneralAccessEditor {...{ permissions, onPermissionsChange, disabled }} />
      </Column>
    </>
  )
}

/**
 * Separate from Section because General access needs the same heading but its rows aren't a list.
 */
const SectionTitle = ({ children }: { children: ReactNode }) => (
  <Text as="h3" variant="label3" color="textTertiary">
    {children}
  </Text>
)

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <Column gap="xs">
    <SectionTitle>{title}</SectionTitle>
    <Column role="list" aria-label={title}>
      {children}
    </Column>
  </Column>
)
