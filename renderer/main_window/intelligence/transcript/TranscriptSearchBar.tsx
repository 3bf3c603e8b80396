/*
 * Draws the search field, the counter of hits and the buttons that step between them. It keeps no
 * state: typed text leaves through `onQueryChange` and steps through `onMove`, while text and
 * counts come back as props. Counter and buttons wait until both the typed and the searched text
 * are there.
 */
import { memo } from 'react'
import { useLingui } from '@lingui/react/macro'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { CaretUpIcon } from '@phosphor-icons/react/CaretUp'
import { MagnifyingGlassIcon } from '@phosphor-icons/react/MagnifyingGlass'
import * as stylex from '@stylexjs/stylex'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'

export interface TranscriptSearchBarProps {
  query: string
  /** The text whose hits are counted, which comes after the typed one. */
  searched: string
  onQueryChange: (query: string) => void
  /** -1 for none. */
  activeMatch: number
  totalMatches: number
  onMove: (step: 1 | -1) => void
}

export const TranscriptSearchBar = memo(function TranscriptSearchBar({
  query,
  searched,
  onQueryChange,
  activeMatch,
  totalMatches,
  onMove,
}: TranscriptSearchBarProps) {
  const { t } = useLingui()
  const label = t`Search transcript`
  // Nothing found is shown as 0/0, as `activeMatch` is then -1. Otherwise the counter is one above
  // the index: 8 of 11 reads 9/11.
  const disabled = totalMatches === 0
  return (
    <Row align="center" gap="xs">
      <TextInput
        variant="filled"
        size="sm"
        Icon={MagnifyingGlassIcon}
        aria-label={label}
        placeholder={label}
        value={query}
        onValueChange={onQueryChange}
        onKeyDown={({ key, shiftKey, nativeEvent }) => {
          // The Enter that confirms a word of an input method is no step. `disabled` isn't asked
          // here, so `onMove` must also cope with a search without hits.
          if (key === 'Enter' && !nativeEvent.isComposing) onMove(shiftKey ? -1 : 1)
        }}
        style={styles.field}
      />
      {query.trim() !== '' && searched !== '' && (
        <>
          <Text variant="body3" color="textTertiary" role="status" style={styles.counter}>
            {`${activeMatch + 1}/${totalMatches}`}
          </Text>
          <IconButton Icon={CaretUpIcon} label={t`Previous match`} disabled={disabled} onClick={() => onMove(-1)} />
          <IconButton Icon={CaretDownIcon} label={t`Next match`} disabled={disabled} onClick={() => onMove(1)} />
        </>
      )}
    </Row>
  )
})

const styles = stylex.create({
  field: { flexGrow: 1, minWidth: 0 },
  counter: { flexShrink: 0, fontVariantNumeric: 'tabular-nums', paddingInline: 4 },
})
