/*
 * Renders pickers for a company's industry and its employee range. Both exported selects feed one
 * generic component their own key list, label table and icon, and that component builds the
 * options and puts a choice of none first. A chosen value goes out through onValueChange, with
 * null for none, so the parent holds all state. The filter fields wrap the same two selects, each
 * under a heading, for use in a menu.
 */
import type { MessageDescriptor } from '@lingui/core'
import { useLingui } from '@lingui/react/macro'
import { BriefcaseIcon } from '@phosphor-icons/react/Briefcase'
import { UsersIcon } from '@phosphor-icons/react/Users'
import type { CompanyIndustry, EmployeeRange } from '~/api/index.ts'
import { FilterMenuField } from '~/ui/filter-menu/FilterMenu.tsx'
import type { IconGlyph } from '~/ui/icon.ts'
import { OptionSelect } from '~/ui/select/OptionSelect.tsx'
import type { SelectTriggerProps } from '~/ui/select/SelectTrigger.tsx'
import { EMPLOYEE_RANGE_LABELS, EMPLOYEE_RANGES, INDUSTRY_KEYS, INDUSTRY_LABELS } from './directoryLabels.ts'

/**
 * The trigger's look comes from the caller, while label, icon and options are fixed by the select
 * itself.
 */
interface CompanyFieldSelectProps<Value extends string> extends Pick<
  SelectTriggerProps,
  'size' | 'appearance' | 'fullWidth' | 'flush'
> {
  value: Value | null
  onValueChange: (value: Value | null) => void
  /** Names the choice of none. */
  unsetLabel: string
  disabled?: boolean
}

interface VocabularySelectProps<Value extends string> extends CompanyFieldSelectProps<Value> {
  label: string
  Icon: IconGlyph
  keys: readonly Value[]
  /**
   * The Record type demands a label for each possible value, so a new one without a label fails
   * the type check. The keys list has no such check: a value left out there is just not offered.
   */
  labels: Record<Value, MessageDescriptor>
}

/**
 * Whatever isn't taken out of the props here, such as value, onValueChange, size and disabled,
 * passes to OptionSelect as it came.
 */
function VocabularySelect<Value extends string>(props: VocabularySelectProps<Value>) {
  const { unsetLabel, label, Icon, keys, labels, ...trigger } = props
  const { t } = useLingui()
  // A chip gets the field's label as placeholder and its icon, for example "Industry" with the
  // briefcase. For other looks the spread of false adds no props, and the label stays as the
  // aria-label.
  const isChip = trigger.appearance === 'chip'
  return (
    <OptionSelect<Value | null>
      items={[{ value: null, label: unsetLabel }, ...keys.map((key) => ({ value: key, label: t(labels[key]) }))]}
      aria-label={label}
      {...trigger}
      {...(isChip && { placeholder: label, Icon })}
    />
  )
}

export function IndustrySelect(props: CompanyFieldSelectProps<CompanyIndustry>) {
  const { t } = useLingui()
  return (
    <VocabularySelect
      {...props}
      label={t`Industry`}
      Icon={BriefcaseIcon}
      keys={INDUSTRY_KEYS}
      labels={INDUSTRY_LABELS}
    />
  )
}

export function EmployeeRangeSelect(props: CompanyFieldSelectProps<EmployeeRange>) {
  const { t } = useLingui()
  return (
    <VocabularySelect
      {...props}
      label={t`Employees`}
      Icon={UsersIcon}
      keys={EMPLOYEE_RANGES}
      labels={EMPLOYEE_RANGE_LABELS}
    />
  )
}

export interface CompanyFilterFieldsProps {
  /**
   * Null means that no industry is picked, which is what the "Any industry" option sends.
   */
  industry: CompanyIndustry | null
  onIndustryChange: (industry: CompanyIndustry | null) => void
  employeeRange: EmployeeRange | null
  onEmployeeRangeChange: (range: EmployeeRange | null) => void
}

/** For a filter menu. */
export function CompanyFilterFields(props: CompanyFilterFieldsProps) {
  const { t } = useLingui()
  return (
    <>
      <FilterMenuField label={t`Industry`}>
        <IndustrySelect value={props.industry} onValueChange={props.onIndustryChange} unsetLabel={t`Any industry`} />
      </FilterMenuField>
      <FilterMenuField label={t`Employees`}>
        <EmployeeRangeSelect
          value={props.employeeRange}
          onValueChange={props.onEmployeeRangeChange}
          unsetLabel={t`Any size`}
        />
      </FilterMenuField>
    </>
  )
}
