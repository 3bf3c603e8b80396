/*
 * Lets the user search the workspace's companies and choose one or none. The typed text goes from
 * `usePickerSearch` into the company query, and `useRemotePicker` turns its result into items and
 * the props that `SearchPicker` takes. The choice itself isn't held here: it comes in as `value`
 * and goes out through `onValueChange`.
 */
import { useLingui } from '@lingui/react/macro'
import { BuildingsIcon } from '@phosphor-icons/react/Buildings'
import type { Company, CompanySummary, Id } from '~/api/index.ts'
import { SearchPicker, type PickerOption } from '~/ui/select/SearchPicker.tsx'
import type { SelectTriggerProps } from '~/ui/select/SelectTrigger.tsx'
import { usePickerSearch, useRemotePicker } from '../core/page/useRemotePicker.ts'
import { companyPickerQuery, useCompanySearch } from './companyHooks.ts'
import { CompanyAvatar } from './DirectoryAvatar.tsx'

/**
 * The current value may be a summary while the search yields other objects, so companies are
 * compared by id throughout.
 */
type PickedCompany = Company | CompanySummary

export interface CompanyPickerProps {
  workspaceId: Id
  value: PickedCompany | null
  onValueChange: (company: PickedCompany | null) => void
  /** Names the choice of none. */
  unsetLabel?: string
  appearance?: Extract<SelectTriggerProps['appearance'], 'default' | 'chip'>
}

/** Chooses one company of the workspace, or none. */
export function CompanyPicker(props: CompanyPickerProps) {
  const { workspaceId, value, onValueChange, unsetLabel, appearance = 'default' } = props
  const { t } = useLingui()
  const search = usePickerSearch()
  const { items, isFirstLoad, picker } = useRemotePicker({
    search,
    query: useCompanySearch(workspaceId, companyPickerQuery(search.query)),
    keyOf: ({ item }) => item.id,
    placeholder: t`Search companies`,
    failureTitle: t`Couldn't load companies`,
  })
  const found = items.map(({ item }) => item)
  // Whether the results already contain the chosen company. With 7 chosen, results 3 and 7 add
  // nothing, while results 3 and 5 get 7 as an extra option ahead of them.
  const isFound = found.some(({ id }) => id === value?.id)
  const toOption = (company: PickedCompany, fixed = false): PickerOption<PickedCompany | null> => ({
    value: company,
    label: company.name,
    leading: <CompanyAvatar company={company} size="sm" />,
    fixed,
  })
  // The choice of none has the value null and stands first, whatever the search finds.
  const none = { value: null, label: unsetLabel ?? t`No company`, fixed: true }
  const isChip = appearance === 'chip'
  // For two nulls the comparison is undefined with undefined, which is equal, so "none" counts as
  // selected when there is no value. A chip without a value shows the field's name and an icon;
  // the default appearance shows the label for none. Loading is signalled just while there is no
  // value to show.
  return (
    <SearchPicker<PickedCompany | null>
      options={[none, ...(value && !isFound ? [toOption(value, true)] : []), ...found.map((each) => toOption(each))]}
      value={value}
      onValueChange={onValueChange}
      isItemEqualToValue={(one, other) => one?.id === other?.id}
      {...picker}
      trigger={{
        appearance,
        'aria-label': t`Company`,
        placeholder: isChip ? t`Company` : none.label,
        leading: value && <CompanyAvatar company={value} size="sm" />,
        Icon: isChip ? BuildingsIcon : undefined,
        loading: isFirstLoad && !value,
      }}
    />
  )
}
