/*
 * The settings page that lists a workspace's teams, with a search and with dialogs to create, edit
 * and delete. The search text is debounced into a query, whose pages TeamsTable turns into rows.
 * Capabilities decide what is offered: the workspace's for creating, each team's own for editing
 * and deleting. The dialogs send their requests through the mutations in teamHooks, which update
 * or invalidate the cached lists that this page reads.
 */
import { memo, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { MagnifyingGlassIcon } from '@phosphor-icons/react/MagnifyingGlass'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import type { Team, Workspace } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { formatDate } from '~/ui/format/format.ts'
import { ActionMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { TableRow } from '~/ui/table/Table.tsx'
import { TableCell } from '~/ui/table/TableCell.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { FOLLOWED } from '../../../core/query/lostAccess.ts'
import { SettingsPage, SettingsSection } from '../../../core/page/SettingsPage.tsx'
import { usePagedList } from '../../../core/page/usePagedList.ts'
import { isFoundFor } from '../../../core/page/isFoundFor.ts'
import { useWorkspace } from '../../../core/session/session.ts'
import { useDebouncedValue } from '../../../core/useDebouncedValue.ts'
import { AccessoryGlyph } from '../../../entities/AccessoryGlyph.tsx'
import { SettingsTable } from '../../SettingsTable.tsx'
import { useWorkspaceTeams } from '../../teamHooks.ts'
import { CreateTeamDialog, DeleteTeamDialog, EditTeamDialog } from './TeamDialogs.tsx'

const TEAMS_PAGE_SIZE = 25

function TeamsSettingsPage() {
  const { t } = useLingui()
  // useWorkspace is a hook although it is called within the JSX. It has to run on every render, so
  // don't put this section behind a condition.
  return (
    <SettingsPage title={t`Teams`}>
      <TeamsSection workspace={useWorkspace()} />
    </SettingsPage>
  )
}

function TeamsSection({ workspace }: { workspace: Workspace }) {
  const { t } = useLingui()
  // The text exactly as typed, which the input shows at once; the query uses q, which follows
  // later.
  const [search, setSearch] = useState('')
  const [creating, setCreating] = useState(false)
  // Trimmed before the delay, so that spaces around the text don't make a new search.
  const q = useDebouncedValue(search.trim())
  // A blank search adds no q at all, and the request then has only the page size. Typing " mob "
  // ends up as page_size 25 and q "mob".
  const query = useWorkspaceTeams(workspace.id, { page_size: TEAMS_PAGE_SIZE, ...(q && { q }) }, FOLLOWED)
  return (
    <SettingsSection
      title={t`Teams`}
      actions={
        workspace.capabilities.can_create_team && (
          <Button Icon={PlusIcon} onClick={() => setCreating(true)}>
            {t`Create team`}
          </Button>
        )
      }
    >
      <TextInput
        aria-busy={!isFoundFor(search, q, query)}
        Icon={MagnifyingGlassIcon}
        value={search}
        onValueChange={setSearch}
        type="search"
        placeholder={t`Search teams`}
        aria-label={t`Search teams`}
      />
      <TeamsTable query={query} />
      <CreateTeamDialog open={creating} onOpenChange={setCreating} workspaceId={workspace.id} />
    </SettingsSection>
  )
}

/**
 * The query is made in TeamsSection, because the search field there needs it too for its busy
 * state.
 */
function TeamsTable({ query }: { query: ReturnType<typeof useWorkspaceTeams> }) {
  const { t } = useLingui()
  return (
    <SettingsTable
      list={usePagedList<Team>(t`Couldn't load teams`, query)}
      loadingLabel={t`Loading teams`}
      errorTitle={t`Couldn't load teams`}
      emptyText={t`No teams found`}
      columns={[
        { title: t`Name`, width: 'minmax(200px, 1fr)' },
        { title: t`Visibility`, width: '100px' },
        { title: t`Created`, width: '140px' },
        { title: '', width: '40px' },
      ]}
      renderRow={(team) => <TeamRow key={team.id} team={team} />}
    />
  )
}

/**
 * Memoized by the team object. setTeamInCaches returns the cached object itself for teams that
 * didn't change, so an edit of one team needn't render the rows of the others.
 */
const TeamRow = memo(function TeamRow({ team }: { team: Team }) {
  const { t, i18n } = useLingui()
  const { can_update, can_delete } = team.capabilities
  return (
    <TableRow>
      <TableCell>
        <AccessoryGlyph accessory={team.accessory} variant="team" size="md" />
        <Text variant="label2" truncate>
          {team.name}
        </Text>
        <Text color="textTertiary">{team.key}</Text>
      </TableCell>
      <TableCell>{team.private ? t`Private` : t`Public`}</TableCell>
      <TableCell>{formatDate(i18n, team.created_at, { dateStyle: 'medium' })}</TableCell>
      <TableCell align="end">
        {(can_update || can_delete) && (
          <ActionMenu label={t`Team actions`} actions={(menu) => <TeamActions team={team} menu={menu} />} />
        )}
      </TableCell>
    </TableRow>
  )
})

/**
 * Holds the open state of both dialogs and renders them beside the menu rather than inside its
 * items, so they don't hang on a single item being shown. TeamRow renders the menu only if at
 * least one capability is given, so the list of actions is not empty.
 */
function TeamActions({ team, menu }: { team: Team; menu: RenderMenu }) {
  const { t } = useLingui()
  const [editing, setEditing] = useState(false)
  const [deleting, setDeleting] = useState(false)
  const actions: MenuAction[] = []
  // Each action depends on its own capability: a user may be able to edit a team but not delete
  // it.
  if (team.capabilities.can_update)
    actions.push({ key: 'edit', label: t`Edit team`, Icon: PencilSimpleIcon, onClick: () => setEditing(true) })
  // Comes after editing; the keyboard test reaches it with one press of the down arrow.
  if (team.capabilities.can_delete)
    actions.push({
      key: 'delete',
      label: t`Delete team`,
      Icon: TrashIcon,
      variant: 'danger',
      onClick: () => setDeleting(true),
    })
  return (
    <>
      {menu(actions)}
      <EditTeamDialog team={team} open={editing} onOpenChange={setEditing} />
      <DeleteTeamDialog team={team} open={deleting} onOpenChange={setDeleting} />
    </>
  )
}

export { TeamsSettingsPage as component }
