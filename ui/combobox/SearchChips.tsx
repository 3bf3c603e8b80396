import type { ReactNode } from 'react'
import type { PopupEndProps } from '../popover/PopupEnd.tsx'
import type { PickerSearch } from '../select/SearchPicker.tsx'
import { Combobox } from './Combobox.tsx'
import {
  ComboboxChip,
  ComboboxChipInput,
  ComboboxChipList,
  ComboboxChipRemove,
  ComboboxChips,
  type ComboboxChipsProps,
} from './ComboboxChips.tsx'
import { ComboboxContent, ComboboxEmpty, ComboboxItem, ComboboxList } from './ComboboxContent.tsx'
import { finishText } from './finishText.ts'

export interface SearchChipsProps
  extends Pick<ComboboxChipsProps, 'size' | 'clearLabel'>, Pick<PopupEndProps, 'loading' | 'onEndReached'> {
  label: string
  value: string[]
  onValueChange: (values: string[]) => void
  /** What can be added. Those already chosen are left out. */
  options: string[]
  /** Its placeholder shows while nothing is chosen. */
  search: PickerSearch
  renderOption: (value: string) => ReactNode
  removeLabel: (value: string) => string
  emptyText?: ReactNode
  disabled?: boolean
  /** The longest text that can be typed. */
  maxLength?: number
  onOpenChange?: (open: boolean) => void
  /** The field was left with a text in it. */
  onLeft?: () => void
  /** Several texts were pasted, one behind the other. */
  onPasteAll?: (texts: string[]) => void
}

/** Several values as chips in a text field whose options the service searches, such as e-mail addresses of a filter. */
export function SearchChips({
  label,
  value,
  onValueChange,
  options,
  search,
  renderOption,
  removeLabel,
  emptyText,
  loading,
  onEndReached,
  clearLabel,
  size,
  disabled,
  maxLength,
  onOpenChange,
  onLeft,
  onPasteAll,
}: SearchChipsProps) {
  const { text, onTextChange, placeholder, settled, hurry } = search
  const others = options.filter((option) => !value.includes(option))
  const change = (next: string[]) => {
    onTextChange('')
    onValueChange(next)
  }
  return (
    <Combobox<string, true>
      multiple
      autoHighlight
      disabled={disabled}
      filter={null}
      items={others}
      value={value}
      onValueChange={(next, { reason }) => {
        // Escape closes the list; it isn't there to clear what was chosen.
        if (reason !== 'escape-key') change(next)
      }}
      inputValue={text}
      onTextChange={onTextChange}
      onOpenChange={onOpenChange}
    >
      <ComboboxChips
        size={size}
        clearLabel={clearLabel}
        onClear={value.length > 0 ? () => onValueChange([]) : undefined}
      >
        <ComboboxChipList>
          {value.map((each) => (
            <ComboboxChip key={each}>
              {each}
              <ComboboxChipRemove aria-label={removeLabel(each)} title={removeLabel(each)} />
            </ComboboxChip>
          ))}
          <ComboboxChipInput
            aria-label={label}
            placeholder={value.length === 0 ? placeholder : undefined}
            settled={settled}
            hurry={hurry}
            chooseFirst={() => others[0] !== undefined && change([...value, others[0]])}
            maxLength={maxLength}
            onBlur={() => onLeft && finishText(onLeft)}
            onPaste={(event) => {
              const texts = event.clipboardData.getData('text').split(/[,;\t\n]+/)
              if (!onPasteAll || texts.length === 1) return
              event.preventDefault()
              onPasteAll(texts)
            }}
          />
        </ComboboxChipList>
      </ComboboxChips>
      <ComboboxContent {...{ loading, onEndReached }}>
        <ComboboxEmpty>{!loading && emptyText}</ComboboxEmpty>
        <ComboboxList>
          {(option: string) => (
            <ComboboxItem key={option} value={option}>
              {renderOption(option)}
            </ComboboxItem>
          )}
        </ComboboxList>
      </ComboboxContent>
    </Combobox>
  )
}
