/*
 * Renders a button that sums up the suggestions of the current entity by kind, as in "2 tasks and
 * 1 contact". It reads the suggestions query from the entity notes context, so it must be rendered
 * inside that provider.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import { ArrowRightIcon } from '@phosphor-icons/react/ArrowRight'
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import * as stylex from '@stylexjs/stylex'
import { Callout } from '~/ui/alert/Callout.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { groupSuggestions, suggestionKindCounts } from '../../core/vocabulary/suggestions.ts'
import { useEntityNotes } from '../notes/entityNotes.ts'
import { OutcomeCountLabel } from './OutcomeCountLabel.tsx'

/** Counts what was found in a meeting, and leads there. */
export function OutcomesCallout({ onView }: { onView: () => void }) {
  const { t, i18n } = useLingui()
  const { data } = useEntityNotes().suggestionsQuery
  // While loading, or after a failure without data, the list is empty and the callout stays away,
  // just as when nothing was found.
  const kinds = data ? suggestionKindCounts(groupSuggestions(data)) : []
  if (kinds.length === 0) return null

  const list = new Intl.ListFormat(i18n.locale, { type: 'conjunction' })
  // ListFormat takes only strings, so indexes stand in for the labels. Three kinds in English give
  // "0", ", ", "1", ", and ", "2"; the elements are swapped for their labels and the separators
  // stay.
  const items = list.formatToParts(kinds.map((_, index) => String(index))).map(({ type, value }) =>
    type === 'element' ? (
      <Text key={value} variant="label2" color="textPrimary">
        <OutcomeCountLabel {...kinds[Number(value)]!} />
      </Text>
    ) : (
      value
    ),
  )
  return (
    <Callout
      Icon={SparkleIcon}
      iconTone="ai"
      iconWeight="fill"
      description={
        <>
          <UnseenText>{t`View outcomes`}</UnseenText>
          <Trans>Tavrin found {items} in this meeting.</Trans>
        </>
      }
      action={<ArrowRightIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />}
      render={<button type="button" onClick={onView} />}
    />
  )
}
