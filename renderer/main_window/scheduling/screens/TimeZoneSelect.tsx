import { useMemo, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { SearchPicker } from '~/ui/select/SearchPicker.tsx'

interface TimeZoneSelectProps {
  value: string
  onValueChange: (timezone: string) => void
  disabled?: boolean
}

/** Some platforms leave `UTC` out of what they know. */
const listTimeZones = (current: string) => [
  ...new Set([current, ...Intl.supportedValuesOf('timeZone'), 'UTC'].filter(Boolean)),
]

export function TimeZoneSelect({ value, onValueChange, disabled }: TimeZoneSelectProps) {
  const { t } = useLingui()
  const [search, setSearch] = useState('')
  const zones = useMemo(() => listTimeZones(value), [value])
  const text = search.trim().toLowerCase()
  return (
    <SearchPicker<string | null>
      value={value || null}
      onValueChange={(timezone) => timezone && onValueChange(timezone)}
      options={zones.filter((zone) => zone.toLowerCase().includes(text)).map((zone) => ({ value: zone, label: zone }))}
      search={{ text: search, onTextChange: setSearch, placeholder: t`Search time zones` }}
      emptyText={t`No time zones match`}
      disabled={disabled}
      trigger={{ placeholder: t`Select a time zone` }}
    />
  )
}
