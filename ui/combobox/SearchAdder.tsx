import { useEffect, useRef, type ClipboardEventHandler, type ReactNode } from 'react'
import type { PopupEndProps } from '../popover/PopupEnd.tsx'
import type { PickerSearch } from '../select/SearchPicker.tsx'
import { Combobox } from './Combobox.tsx'
import { ComboboxContent, ComboboxEmpty, ComboboxItem, ComboboxList } from './ComboboxContent.tsx'
import { ComboboxInput } from './ComboboxInput.tsx'
import { finishText } from './finishText.ts'

export interface SearchAdderProps<Option> extends Pick<PopupEndProps, 'loading' | 'onEndReached'> {
  options: Option[]
  keyOf: (option: Option) => string
  /** What the option is called. */
  labelOf: (option: Option) => string
  renderOption: (option: Option) => ReactNode
  /** Its placeholder names the field as well. */
  search: PickerSearch
  /** May answer whether it went well: a refused option's text comes back, unless the next is being typed. */
  onSelect: (option: Option) => void | Promise<boolean>
  onPaste?: ClipboardEventHandler
  /** What the text already is in full, such as an address: it counts as chosen when the field is left. */
  complete?: Option
  /** Nothing has ever been found yet, or what was pasted is being looked for. */
  isFirstLoad?: boolean
  emptyText?: ReactNode
  disabled?: boolean
}

/** A text field whose options the service searches. It hands over each choice and is empty again for the next. */
export function SearchAdder<Option>({
  options,
  keyOf,
  labelOf,
  renderOption,
  search: { text, onTextChange, placeholder, settled, hurry },
  onSelect,
  onPaste,
  complete,
  isFirstLoad = false,
  emptyText,
  disabled,
  loading,
  onEndReached,
}: SearchAdderProps<Option>) {
  const input = useRef<HTMLInputElement>(null)
  // It takes the place of the button that was pressed for it.
  useEffect(() => input.current?.focus({ preventScroll: true }), [])
  const select = async (option: Option) => {
    onTextChange('')
    if ((await onSelect(option)) === false && input.current?.value === '') onTextChange(labelOf(option))
  }
  return (
    <Combobox<Option>
      items={options}
      filter={null}
      autoHighlight
      disabled={disabled}
      value={null}
      onValueChange={(option) => {
        if (option !== null) void select(option)
      }}
      itemToStringLabel={labelOf}
      isItemEqualToValue={(one, other) => keyOf(one) === keyOf(other)}
      inputValue={text}
      onTextChange={onTextChange}
    >
      <ComboboxInput
        ref={input}
        aria-label={placeholder}
        placeholder={placeholder}
        settled={settled}
        hurry={hurry}
        chooseFirst={() => options[0] && void select(options[0])}
        loading={isFirstLoad}
        onPaste={onPaste}
        onBlur={() => complete && finishText(() => void select(complete))}
      />
      <ComboboxContent loading={loading} onEndReached={onEndReached}>
        <ComboboxEmpty>{!loading && emptyText}</ComboboxEmpty>
        <ComboboxList>
          {(option: Option) => (
            <ComboboxItem key={keyOf(option)} value={option}>
              {renderOption(option)}
            </ComboboxItem>
          )}
        </ComboboxList>
      </ComboboxContent>
    </Combobox>
  )
}
