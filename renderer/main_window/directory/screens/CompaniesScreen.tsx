/*
 * Shows the workspace's companies with filters, sorting and a button for a new one. The list state
 * supplies filters and sort, these shape the query, and the paged result goes to DirectoryScreen,
 * which hands the loaded companies to the table. A click on a column heading goes back through
 * setSort and so changes the query.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { BuildingsIcon } from '@phosphor-icons/react/Buildings'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { Button } from '~/ui/button/Button.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { useCompanies } from '../companyHooks.ts'
import { CompanyFilterFields } from '../CompanySelects.tsx'
import { CreateCompanyDialog } from '../dialogs/CreateCompanyDialog.tsx'
import { CompaniesTable } from './CompaniesTable.tsx'
import { DirectoryScreen } from './DirectoryScreen.tsx'
import { useCompanyListState } from './useDirectoryListState.ts'

/** All companies of the workspace. */
function CompaniesScreen() {
  const { t } = useLingui()
  // The filters are taken out because this screen places them itself. The rest goes to
  // DirectoryScreen as it is, and sort and setSort are also read from it for the table.
  const { industry, employeeRange, setIndustry, setEmployeeRange, ...state } = useCompanyListState()
  // A filter that isn't set is left out instead of being sent empty, as spreading a falsy value
  // adds nothing. With industry retail and no employee range, the query gets industry and the
  // sort, and no employee_range key.
  const query = useCompanies(useWorkspace().id, {
    ...(industry && { industry }),
    ...(employeeRange && { employee_range: employeeRange }),
    ...state.sort,
  })
  // Shared by the paged list and the screen, so both name a failure in the same words.
  const errorTitle = t`Couldn't load companies`
  return (
    <DirectoryScreen
      {...state}
      title={t`Companies`}
      newButton={<NewCompanyButton />}
      filters={
        <CompanyFilterFields
          industry={industry}
          onIndustryChange={setIndustry}
          employeeRange={employeeRange}
          onEmployeeRangeChange={setEmployeeRange}
        />
      }
      list={usePagedList(errorTitle, query)}
      loadingLabel={t`Loading companies`}
      errorTitle={errorTitle}
      media={{ Icon: BuildingsIcon }}
      emptyTitle={t`No companies`}
      description={t`Organize contacts by company.`}
    >
      {(companies) => <CompaniesTable companies={companies} sort={state.sort} onSortChange={state.setSort} />}
    </DirectoryScreen>
  )
}

function NewCompanyButton() {
  const { t } = useLingui()
  // Kept in the button's own component, so opening the dialog doesn't render the whole list again.
  const [open, setOpen] = useState(false)
  return (
    <>
      <Button size="sm" Icon={PlusIcon} aria-haspopup="dialog" onClick={() => setOpen(true)}>
        {t`New company`}
      </Button>
      <CreateCompanyDialog open={open} onOpenChange={setOpen} />
    </>
  )
}

export { CompaniesScreen as component }
