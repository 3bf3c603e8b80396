/*
 * A select for filtering recordings by duration, which keeps no state of its own and takes its
 * choices from the shared vocabulary.
 */
import { useLingui } from '@lingui/react/macro'
import { OptionSelect } from '~/ui/select/OptionSelect.tsx'
import { DURATION_FILTER_LABELS, DURATION_FILTERS, type DurationFilter } from '../recordingVocabulary.ts'

export interface DurationFilterSelectProps {
  value: DurationFilter | null
  onValueChange: (value: DurationFilter | null) => void
}

export function DurationFilterSelect(props: DurationFilterSelectProps) {
  const { t } = useLingui()
  // The null entry stands first and means no filter, so a choice can be taken back from within the
  // list.
  const items = [
    { value: null, label: t`Any duration` },
    ...DURATION_FILTERS.map((value) => ({ value, label: t(DURATION_FILTER_LABELS[value]) })),
  ]
  return <OptionSelect aria-label={t`Filter by duration`} items={items} {...props} />
}
