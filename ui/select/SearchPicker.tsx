import type { ReactNode } from 'react'
import { Trans } from '@lingui/react/macro'
import { Button } from '../button/Button.tsx'
import type { IconGlyph } from '../icon.ts'
import { useFirstMatch } from '../popover/useFirstMatch.ts'
import { useSearchKeys } from '../popover/useSearchKeys.ts'
import { Select } from './Select.tsx'
import { SelectContent, type SelectContentProps } from './SelectContent.tsx'
import { SelectEmpty, SelectItem } from './SelectRows.tsx'
import { SelectSearch } from './SelectSearch.tsx'
import { SelectTrigger, type SelectTriggerProps } from './SelectTrigger.tsx'

export interface PickerOption<Value> {
  value: Value
  label: string
  Icon?: IconGlyph
  leading?: ReactNode
  /** Stands in the list whatever is searched for, such as "No assignee": Enter after a search never chooses it. */
  fixed?: boolean
}

export interface PickerSearch {
  text: string
  onTextChange: (text: string) => void
  placeholder: string
  /** False while the options still belong to an earlier text: Enter waits for its own. */
  settled?: boolean
  /** Has them found at once, though the user hasn't paused yet. */
  hurry?: () => void
}

interface PickerProps<Value> extends Pick<SelectContentProps, 'align' | 'loading' | 'onEndReached'> {
  options: PickerOption<Value>[]
  search: PickerSearch
  /** Shown when there is no option. */
  emptyText?: ReactNode
  /** Given while the search has failed. */
  onRetry?: () => void
  /** The look of the button, its icon and how the choice reads. */
  trigger?: SelectTriggerProps
  disabled?: boolean
  defaultOpen?: boolean
  isItemEqualToValue?: (item: Value, value: Value) => boolean
}

export type SearchPickerProps<Value> = PickerProps<Value> &
  (
    | { multiple?: false; value: Value; onValueChange: (value: Value) => void }
    | { multiple: true; value: Value[]; onValueChange: (values: Value[]) => void }
  )

/**
 * Chooses from records that the service searches and gives page by page: members, teams, projects, contacts, companies,
 * tasks. `useRemotePicker` supplies `search`, the found records, `loading` and `onEndReached`.
 */
export function SearchPicker<Value>(props: SearchPickerProps<Value>) {
  const { options, search, emptyText, onRetry, trigger, disabled, defaultOpen, isItemEqualToValue } = props
  const { multiple = false, value, onValueChange, align, loading, onEndReached } = props
  const { text, onTextChange, placeholder, settled = true, hurry } = search
  const firstMatch = options.findIndex((option) => !option.fixed)
  const matchRef = useFirstMatch(settled ? text.trim() : '')
  const change = onValueChange as (value: unknown) => void
  const onKeyDown = useSearchKeys(settled, hurry, () => {
    const match = options[firstMatch]
    if (match) change(multiple ? [...new Set(value as unknown[]).add(match.value)] : match.value)
  })
  return (
    <Select<unknown, boolean>
      autoHighlight={false}
      multiple={multiple}
      items={options}
      value={value}
      onValueChange={(next) => {
        change(next)
        // The next name is typed in the place of the last.
        if (multiple && document.activeElement instanceof HTMLInputElement) document.activeElement.select()
      }}
      disabled={disabled}
      defaultOpen={defaultOpen}
      isItemEqualToValue={isItemEqualToValue as ((item: unknown, value: unknown) => boolean) | undefined}
    >
      <SelectTrigger {...trigger} />
      <SelectContent {...{ align, loading, onEndReached }}>
        <SelectSearch
          aria-busy={!settled}
          value={text}
          onValueChange={onTextChange}
          onKeyDown={onKeyDown}
          placeholder={placeholder}
        />
        {options.map((option, index) => (
          <SelectItem
            key={String(keyOf(option.value))}
            ref={index === firstMatch ? matchRef : undefined}
            value={option.value}
            data-fixed={option.fixed || undefined}
            Icon={option.Icon}
            leading={option.leading}
          >
            {option.label}
          </SelectItem>
        ))}
        {onRetry ? (
          <SelectEmpty>
            {/* The focus stays in the search. */}
            <Button variant="ghost" size="sm" onMouseDown={(event) => event.preventDefault()} onClick={onRetry}>
              <Trans>Retry</Trans>
            </Button>
          </SelectEmpty>
        ) : (
          options.length === 0 && !loading && emptyText && <SelectEmpty>{emptyText}</SelectEmpty>
        )}
      </SelectContent>
    </Select>
  )
}

const keyOf = (value: unknown) => (typeof value === 'object' && value !== null && 'id' in value ? value.id : value)
