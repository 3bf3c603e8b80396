/*
 * A select for who receives the recap, with options and labels from the shared vocabulary.
 */
import { useLingui } from '@lingui/react/macro'
import type { RecapRecipients } from '~/api/index.ts'
import { OptionSelect, type OptionSelectProps } from '~/ui/select/OptionSelect.tsx'
import { RECAP_RECIPIENT_LABELS, RECAP_RECIPIENT_OPTIONS } from '../recordingVocabulary.ts'

/**
 * Leaves out items and the label on purpose: the props are spread last, so a caller that could
 * pass them would replace those set here.
 */
export type RecapRecipientsSelectProps = Pick<
  OptionSelectProps<RecapRecipients>,
  'value' | 'onValueChange' | 'disabled' | 'size' | 'fullWidth'
>

export function RecapRecipientsSelect(props: RecapRecipientsSelectProps) {
  const { t } = useLingui()
  const items = RECAP_RECIPIENT_OPTIONS.map((value) => ({ value, label: t(RECAP_RECIPIENT_LABELS[value]) }))
  return <OptionSelect aria-label={t`Recap recipients`} items={items} {...props} />
}
