/*
 * Lets somebody choose who can see a template, from a small select with an icon and a translated
 * label per choice. It keeps no choice of its own: `value` decides what is shown, and a new pick
 * goes to `onValueChange`.
 */
import { useLingui } from '@lingui/react/macro'
import { BuildingsIcon } from '@phosphor-icons/react/Buildings'
import { GlobeSimpleIcon } from '@phosphor-icons/react/GlobeSimple'
import { LockSimpleIcon } from '@phosphor-icons/react/LockSimple'
import type { SummaryTemplateVisibility } from '~/api/index.ts'
import type { IconGlyph } from '~/ui/icon.ts'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent } from '~/ui/select/SelectContent.tsx'
import { SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectTrigger } from '~/ui/select/SelectTrigger.tsx'
import { closedSet } from '../../core/vocabulary/closedSet.ts'
import { SUMMARY_TEMPLATE_VISIBILITIES, SUMMARY_TEMPLATE_VISIBILITY_LABELS } from './summaryTemplateVocabulary.ts'

/**
 * Looked up by value for the trigger as well as the rows, so `workspace` has the same building in
 * both places.
 */
const ICONS: Record<SummaryTemplateVisibility, IconGlyph> = closedSet(
  {
    private: LockSimpleIcon,
    workspace: BuildingsIcon,
    global: GlobeSimpleIcon,
  },
  (known) => known.private,
)

export interface SummaryTemplateVisibilitySelectProps {
  value: SummaryTemplateVisibility
  /**
   * Gets a real visibility only: an empty value from the select is dropped before it reaches the
   * caller.
   */
  onValueChange: (value: SummaryTemplateVisibility) => void
}

export function SummaryTemplateVisibilitySelect({ value, onValueChange }: SummaryTemplateVisibilitySelectProps) {
  const { t } = useLingui()
  // Built during render so that `t` gives the labels in the current language. The order is that of
  // `SUMMARY_TEMPLATE_VISIBILITIES`.
  const items = SUMMARY_TEMPLATE_VISIBILITIES.map((visibility) => ({
    value: visibility,
    label: t(SUMMARY_TEMPLATE_VISIBILITY_LABELS[visibility]),
  }))
  return (
    <Select<SummaryTemplateVisibility>
      items={items}
      value={value}
      onValueChange={(next) => next && onValueChange(next)}
    >
      <SelectTrigger aria-label={t`Visibility`} appearance="ghost" size="sm" fullWidth={false} Icon={ICONS[value]} />
      <SelectContent>
        {items.map((item) => (
          <SelectItem key={item.value} value={item.value} Icon={ICONS[item.value]}>
            {item.label}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
}
