/*
 * Offers the template categories in a select, either to filter a list or to set the category of
 * one template. The entries and their values are the same for both; just the wording differs, and
 * the other props go to the select unchanged.
 */
import { useLingui } from '@lingui/react/macro'
import type { SummaryTemplateCategory } from '~/api/index.ts'
import { OptionSelect, type OptionSelectProps } from '~/ui/select/OptionSelect.tsx'
import { SUMMARY_TEMPLATE_CATEGORIES, SUMMARY_TEMPLATE_CATEGORY_LABELS } from './summaryTemplateVocabulary.ts'

export interface SummaryTemplateCategorySelectProps extends Pick<
  OptionSelectProps<SummaryTemplateCategory | null>,
  'value' | 'onValueChange' | 'disabled' | 'size' | 'appearance' | 'fullWidth' | 'hideChevron' | 'Icon'
> {
  /**
   * Decides what null says: "Any category" in a filter, "No category" for a template.
   */
  intent?: 'filter' | 'select'
}

export function SummaryTemplateCategorySelect({ intent = 'filter', ...select }: SummaryTemplateCategorySelectProps) {
  const { t } = useLingui()
  const items = [
    { value: null, label: intent === 'filter' ? t`Any category` : t`No category` },
    ...SUMMARY_TEMPLATE_CATEGORIES.map((value) => ({ value, label: t(SUMMARY_TEMPLATE_CATEGORY_LABELS[value]) })),
  ]
  const label = intent === 'filter' ? t`Filter by category` : t`Category`
  return <OptionSelect<SummaryTemplateCategory | null> aria-label={label} items={items} {...select} />
}
