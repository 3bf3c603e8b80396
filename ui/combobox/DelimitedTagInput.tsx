/*
 * Turns typed or pasted text into a list of tags, using the combobox only for its chips and
 * keyboard handling: it is kept closed and has no items. The unfinished text lives here, while the
 * finished tags belong to the owner. Separator keys, Enter, a paste, the end of a composition and
 * leaving the field all lead to one commit step, which empties the field and reports the longer
 * list.
 */
import { useState, type ClipboardEvent, type KeyboardEvent } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { ControlSize } from '../field/controlSize.ts'
import { isPlain } from '../focus/keyPlaces.ts'
import { colors } from '../tokens.stylex'
import { Combobox } from './Combobox.tsx'
import {
  ComboboxChip,
  ComboboxChipInput,
  ComboboxChipList,
  ComboboxChipRemove,
  ComboboxChips,
  type ComboboxChipInputProps,
} from './ComboboxChips.tsx'
import { finishText } from './finishText.ts'
import { DEFAULT_TAG_SEPARATOR, splitTags } from './splitTags.ts'

export interface DelimitedTagInputProps extends Omit<ComboboxChipInputProps, 'value' | 'size' | 'style'> {
  /**
   * Each tag is also the React key of its chip, so the same text must not occur twice.
   */
  value: readonly string[]
  onValueChange: (tags: string[]) => void
  separator?: RegExp
  /** An invalid tag stays, and is marked. */
  isTagValid?: (tag: string) => boolean
  /**
   * Names the remove button of a tag, whose icon says nothing to a screen reader.
   */
  getTagRemoveLabel?: (tag: string) => string
  size?: ControlSize
}

/** Several short texts, such as addresses, as chips: each is done with a blank, a comma, Enter, or by leaving the field. */
export function DelimitedTagInput({
  value,
  onValueChange,
  separator = DEFAULT_TAG_SEPARATOR,
  isTagValid,
  getTagRemoveLabel,
  size,
  placeholder,
  required,
  disabled,
  ...input
}: DelimitedTagInputProps) {
  const [entry, setEntry] = useState('')

  // The field is emptied even if the text yields no new tag; the owner is then not called. New
  // tags go behind the present ones, in a new array.
  function commit(text: string): void {
    setEntry('')
    const tags = splitTags(text, separator, value)
    if (tags.length > 0) onValueChange([...value, ...tags])
  }

  function handleKeyDown(event: KeyboardEvent<HTMLInputElement>): void {
    const { key } = event
    // Vietnamese words end with the blank that belongs to the input method.
    if (event.nativeEvent.isComposing || !isPlain(event) || !entry.trim()) return
    // Only keys that type one character are tested: "," can be a separator, but "ArrowLeft" is the
    // name of a key. The expression must not have the g or y flag, since test would then remember
    // its position from one call to the next.
    if (key !== 'Enter' && !(key.length === 1 && separator.test(key))) return
    // Keeps the separator out of the emptied field, and Enter from submitting a form around it.
    event.preventDefault()
    commit(entry)
  }

  function handlePaste(event: ClipboardEvent<HTMLInputElement>): void {
    const text = event.clipboardData.getData('text')
    // Blanks at the ends don't count: "one " is pasted as ordinary text that can still be edited,
    // while "one, two" becomes tags at once.
    if (!separator.test(text.trim())) return
    event.preventDefault()
    // What was typed before goes in front: with "x" in the field, pasting "one, two" commits "x
    // one, two".
    commit(`${entry} ${text}`)
  }

  return (
    <Combobox<string, true>
      multiple
      open={false}
      items={[]}
      filter={null}
      disabled={disabled}
      required={required}
      value={[...value]}
      onValueChange={(tags, { reason }) => reason !== 'escape-key' && onValueChange(tags)}
      inputValue={entry}
      onTextChange={setEntry}
    >
      <ComboboxChips size={size}>
        <ComboboxChipList>
          {value.map((tag) => (
            <ComboboxChip
              key={tag}
              {...(isTagValid && !isTagValid(tag) && { 'data-invalid': '', style: styles.invalid })}
            >
              {tag}
              <ComboboxChipRemove aria-label={getTagRemoveLabel?.(tag)} />
            </ComboboxChip>
          ))}
          <ComboboxChipInput
            {...input}
            data-own-words
            placeholder={value.length === 0 ? placeholder : undefined}
            onKeyDown={handleKeyDown}
            onPaste={handlePaste}
            onBlur={() => finishText(() => commit(entry))}
            onCompositionEnd={(event) => {
              // It would put the text back into the field.
              event.preventBaseUIHandler()
              // Keys were ignored during the composition, so a separator typed then is looked for
              // now. The text is read from the field because entry is only as new as the last
              // render.
              if (separator.test(event.currentTarget.value)) commit(event.currentTarget.value)
            }}
          />
        </ComboboxChipList>
      </ComboboxChips>
    </Combobox>
  )
}

const styles = stylex.create({ invalid: { color: colors.danger, backgroundColor: colors.dangerSubtle } })
