/*
 * Lists the contacts of the workspace, narrowed by company and sorted as the list state says. That
 * state feeds both the query and the controls of `DirectoryScreen`, so a change in a menu comes
 * back as new query parameters. The company filter and the button for a new contact are handed to
 * the screen as ready elements.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { UsersThreeIcon } from '@phosphor-icons/react/UsersThree'
import type { Id } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { FilterMenuField } from '~/ui/filter-menu/FilterMenu.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { companyPickerQuery, useCompany, useCompanySearch } from '../companyHooks.ts'
import { CompanyPicker } from '../CompanyPicker.tsx'
import { useContacts } from '../contactHooks.ts'
import { CreateContactDialog } from '../dialogs/CreateContactDialog.tsx'
import { ContactsTable } from './ContactsTable.tsx'
import { DirectoryScreen } from './DirectoryScreen.tsx'
import { useContactListState } from './useDirectoryListState.ts'

/** All contacts of the workspace. */
function ContactsScreen() {
  const { t } = useLingui()
  const { id: workspaceId } = useWorkspace()
  // The company is taken out because only this screen filters by it; the rest is spread into
  // `DirectoryScreen`, whose props it has to match by name.
  const { companyId, setCompanyId, ...state } = useContactListState()
  // Spreading null adds nothing, so without a chosen company the query has no `company_id` key and
  // holds just the sort.
  const query = useContacts(workspaceId, { ...(companyId && { company_id: companyId }), ...state.sort })
  // For the filter and for a new contact, where one types at once.
  useCompanySearch(workspaceId, companyPickerQuery())
  const errorTitle = t`Couldn't load contacts`
  return (
    <DirectoryScreen
      {...state}
      title={t`Contacts`}
      newButton={<NewContactButton />}
      filters={<ContactCompanyFilter {...{ workspaceId, companyId }} onCompanyIdChange={setCompanyId} />}
      list={usePagedList(errorTitle, query)}
      loadingLabel={t`Loading contacts`}
      errorTitle={errorTitle}
      media={{ Icon: UsersThreeIcon }}
      emptyTitle={t`No contacts`}
      description={t`Keep contact details alongside related meetings and files.`}
    >
      {(contacts) => <ContactsTable contacts={contacts} sort={state.sort} onSortChange={state.setSort} />}
    </DirectoryScreen>
  )
}

interface ContactCompanyFilterProps {
  workspaceId: Id
  companyId: Id | null
  onCompanyIdChange: (companyId: Id | null) => void
}

function ContactCompanyFilter({ workspaceId, companyId, onCompanyIdChange }: ContactCompanyFilterProps) {
  const { t } = useLingui()
  // The state keeps only an id, but the picker needs the whole company. Hooks can't be skipped, so
  // with no id the query is disabled instead. Until the company arrives the picker gets null,
  // while the list is already filtered by the id.
  const { data: company } = useCompany(workspaceId, companyId ?? '', { enabled: companyId !== null })
  return (
    <FilterMenuField label={t`Company`}>
      <CompanyPicker
        workspaceId={workspaceId}
        value={company ?? null}
        onValueChange={(chosen) => onCompanyIdChange(chosen?.id ?? null)}
        unsetLabel={t`Any company`}
      />
    </FilterMenuField>
  )
}

function NewContactButton() {
  const { t } = useLingui()
  // The dialog stays mounted and is opened and closed by this flag alone, which it can also set
  // itself through `onOpenChange`.
  const [open, setOpen] = useState(false)
  return (
    <>
      <Button size="sm" Icon={PlusIcon} aria-haspopup="dialog" onClick={() => setOpen(true)}>
        {t`New contact`}
      </Button>
      <CreateContactDialog open={open} onOpenChange={setOpen} />
    </>
  )
}

export { ContactsScreen as component }
