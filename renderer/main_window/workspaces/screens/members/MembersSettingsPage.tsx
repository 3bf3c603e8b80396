/*
 * Shows a workspace's members, invites and join requests in tabs, with the join settings above for
 * those who may change them. can_update decides over it all: without it the settings and the
 * invite button are gone, two tabs are disabled and the requests aren't read. The section keeps
 * the tab, the search and the open invite dialog as its state, and reads the members itself
 * because the search field and the table both depend on that query.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { MagnifyingGlassIcon } from '@phosphor-icons/react/MagnifyingGlass'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import * as stylex from '@stylexjs/stylex'
import type { Workspace } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { Tab, Tabs, TabsList, TabsPanel } from '~/ui/tabs/Tabs.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { OptionalTooltip } from '~/ui/tooltip/OptionalTooltip.tsx'
import { SettingsPage, SettingsSection } from '../../../core/page/SettingsPage.tsx'
import { useWorkspace } from '../../../core/session/session.ts'
import { InviteMembersDialog } from '../../InviteMembersDialog.tsx'
import { useWorkspaceJoinRequests } from '../../workspaceQueries.ts'
import { InvitesTable } from './InvitesTable.tsx'
import { JoinRequestsTable } from './JoinRequestsTable.tsx'
import { JoinSettingsSection } from './JoinSettingsSection.tsx'
import { MEMBERS_PAGE_SIZE, MembersTable, useFoundMembers } from './MembersTable.tsx'

function MembersSettingsPage() {
  const { t } = useLingui()
  const workspace = useWorkspace()
  return (
    <SettingsPage title={t`Members`}>
      {workspace.capabilities.can_update && <JoinSettingsSection workspace={workspace} />}
      <MembersSection workspace={workspace} />
    </SettingsPage>
  )
}

function MembersSection({ workspace }: { workspace: Workspace }) {
  const { t } = useLingui()
  // Kept as chosen even while it can't be shown. With 'invites' here and the right gone, tab below
  // is 'active'; when the right comes back, so do the invites.
  const [chosenTab, setTab] = useState('active')
  // Held here and not in the field, which is unmounted on the other tabs: the text is still there
  // on coming back.
  const [search, setSearch] = useState('')
  const [inviting, setInviting] = useState(false)
  const canManage = workspace.capabilities.can_update
  // The right may be taken away while one of the others is open.
  const tab = canManage ? chosenTab : 'active'
  // Enabled only while the first tab is shown, but the hook itself has to run on each render.
  const members = useFoundMembers(workspace, search, tab === 'active')
  // Read whichever tab is open, since the tab's label shows the count.
  const requests = useWorkspaceJoinRequests(workspace.id, { page_size: MEMBERS_PAGE_SIZE }, { enabled: canManage })
  // The total that comes with the first page, not the rows read so far: with 60 requests and one
  // page of 25 the label says 60. Before that page is there, or without the right, it is 0 and the
  // label has no number.
  const pendingRequestCount = (canManage && requests.data?.pages[0]?.total) || 0
  const refusal = canManage ? null : t`You don't have permission to manage members`
  return (
    <SettingsSection
      title={t`Members`}
      actions={
        canManage && (
          <Button Icon={PlusIcon} onClick={() => setInviting(true)}>
            {t`Invite members`}
          </Button>
        )
      }
    >
      <Tabs value={tab} onValueChange={setTab}>
        <div {...stylex.props(styles.toolbar)}>
          <TabsList appearance="pill" aria-label={t`Members`}>
            <Tab value="active">{t`Active`}</Tab>
            <OptionalTooltip content={refusal}>
              <Tab value="invites" disabled={!canManage}>{t`Invites`}</Tab>
            </OptionalTooltip>
            <OptionalTooltip content={refusal}>
              <Tab value="requests" disabled={!canManage}>
                {pendingRequestCount > 0 ? t`Requests (${pendingRequestCount})` : t`Requests`}
              </Tab>
            </OptionalTooltip>
          </TabsList>
          {tab === 'active' && (
            <TextInput
              aria-busy={!members.isFound}
              Icon={MagnifyingGlassIcon}
              value={search}
              onValueChange={setSearch}
              type="search"
              placeholder={t`Search members`}
              aria-label={t`Search members`}
              style={styles.search}
            />
          )}
        </div>
        <TabsPanel value="active">
          <MembersTable query={members.query} canManage={canManage} />
        </TabsPanel>
        <TabsPanel value="invites">
          <InvitesTable workspace={workspace} />
        </TabsPanel>
        <TabsPanel value="requests">
          <JoinRequestsTable workspace={workspace} />
        </TabsPanel>
      </Tabs>
      <InviteMembersDialog workspace={workspace} open={inviting} onOpenChange={setInviting} />
    </SettingsSection>
  )
}

const styles = stylex.create({
  toolbar: {
    display: 'flex',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.md,
    marginBottom: spacing.md,
  },
  search: { maxWidth: 280 },
})

export { MembersSettingsPage as component }
