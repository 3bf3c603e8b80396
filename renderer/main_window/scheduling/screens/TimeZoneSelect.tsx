/*
 * Offers a searchable list of time zones and reports the one picked. The list is built from what
 * the platform supports plus a few added names, and is narrowed by the search text on each render.
 */
import { useMemo, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { plainLetters } from '~/ui/format/plainLetters.ts'
import { SearchPicker } from '~/ui/select/SearchPicker.tsx'

interface TimeZoneSelectProps {
  value: string
  onValueChange: (timezone: string) => void
}

/** Platforms know them, but list none or an earlier name, such as `Asia/Saigon`. */
const UNLISTED = [
  'UTC',
  'America/Nuuk',
  'Asia/Ho_Chi_Minh',
  'Asia/Kathmandu',
  'Asia/Kolkata',
  'Asia/Yangon',
  'Atlantic/Faroe',
  'Europe/Kyiv',
]

/**
 * The current zone comes first, even if the platform doesn't list it. The Set drops its second
 * appearance, and the filter drops the empty string of a value not yet chosen.
 */
const listTimeZones = (current: string) => [
  ...new Set([current, ...[...Intl.supportedValuesOf('timeZone'), ...UNLISTED].toSorted()].filter(Boolean)),
]

export function TimeZoneSelect({ value, onValueChange }: TimeZoneSelectProps) {
  const { t } = useLingui()
  const [search, setSearch] = useState('')
  const zones = useMemo(() => listTimeZones(value), [value])
  // Zone names have underscores for spaces, so "ho chi" becomes "ho_chi" and is found in
  // "asia/ho_chi_minh".
  const text = plainLetters(search).trim().replace(/\s+/g, '_')
  return (
    <SearchPicker<string | null>
      value={value || null}
      onValueChange={(timezone) => timezone && onValueChange(timezone)}
      options={zones.filter((zone) => zone.toLowerCase().includes(text)).map((zone) => ({ value: zone, label: zone }))}
      search={{ text: search, onTextChange: setSearch, placeholder: t`Search time zones` }}
      emptyText={t`No time zones match`}
      trigger={{
        placeholder: t`Select a time zone`,
        // Also while a search leaves it out.
        renderValue: (timezone: string | null) => timezone,
      }}
    />
  )
}
