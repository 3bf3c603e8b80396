/*
 * Wraps a text box drawn by the caller and shows a list of commands above it while `query` names
 * one being typed. The caller works out the query and the matching items; this component holds the
 * focus, the highlight and what has been dismissed, and derives from them whether the list is
 * open. Key events reach the list first through the attributes given to `render`, and those it
 * doesn't take go on as usual. A pick by key or pointer ends in `onSelect`, which has to change
 * the text itself.
 */
import {
  useEffect,
  useId,
  useRef,
  useState,
  type ComponentPropsWithRef,
  type KeyboardEvent,
  type ReactNode,
} from 'react'
import * as stylex from '@stylexjs/stylex'
import { Popover, PopoverContent } from '~/ui/popover/Popover.tsx'
import { popupMenuStyles } from '~/ui/popover/popupMenuStyles.ts'
import { typographyStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'

export interface CommandItem {
  /**
   * Also the React key of its option, so it must be unique within the list.
   */
  value: string
  label: string
  description: string
}

/**
 * What `render` must pass on to its textarea. Without the handlers the list neither opens nor
 * takes keys.
 */
type ComboboxProps = Pick<
  ComponentPropsWithRef<'textarea'>,
  'aria-autocomplete' | 'aria-controls' | 'aria-activedescendant' | 'onKeyDown' | 'onInput' | 'onFocus' | 'onBlur'
>

export interface SlashCommandComboboxProps {
  /** Names what is being typed, at its place. Nothing when it is no command. */
  query: string | null
  items: readonly CommandItem[]
  label: string
  onSelect: (value: string) => void
  /** Draws the text box, which takes the attributes. */
  render: (props: ComboboxProps) => ReactNode
}

const NO_HIGHLIGHT = { query: '', index: 0 }

/** Offers commands over a text box while one is typed. The focus stays in the text. */
export function SlashCommandCombobox({ query, items, label, onSelect, render }: SlashCommandComboboxProps) {
  const listId = useId()
  const anchor = useRef<HTMLDivElement>(null)
  const [hasFocus, setFocus] = useState(false)
  // The query that the list was closed for, not a mere flag: when another query comes, the list
  // may open again by itself.
  const [dismissed, setDismissed] = useState<string | null>(null)
  const [stored, setHighlight] = useState(NO_HIGHLIGHT)
  const open = hasFocus && query !== null && query !== dismissed && items.length > 0
  // A highlight counts only for the query it was set under. When the query changes, the first item
  // is highlighted again.
  const chosenByKey = stored.query === query
  // The items can shrink under the same query: a stored index of 4 with 3 items left becomes 2.
  // With no items it can be -1, which finds no item in `takeKey`.
  const highlighted = chosenByKey ? Math.min(stored.index, items.length - 1) : 0

  // Dismissing the query closes the list even if the text still holds the same query after
  // `onSelect`.
  const pick = (item: CommandItem) => {
    setDismissed(query)
    onSelect(item.value)
  }

  /** Tells whether the key was meant for the list. */
  function takeKey(event: KeyboardEvent): boolean {
    const item = items[highlighted]
    // While an input method composes a character, Enter and the arrows belong to it and not to the
    // list.
    if (!open || !item || event.nativeEvent.isComposing) return false
    switch (event.key) {
      case 'ArrowDown':
      case 'ArrowUp': {
        const step = event.key === 'ArrowDown' ? 1 : -1
        // Adding the length keeps the sum from going below zero: with 3 items, up from 0 gives (0
        // - 1 + 3) % 3 = 2, and down from 2 gives 0. Storing the query along with the index is
        // what lets Enter pick afterwards.
        setHighlight({ query, index: (highlighted + step + items.length) % items.length })
        return true
      }
      case 'Tab':
        // Shift+Tab still moves the focus back. Tab alone picks the highlighted item even if no
        // arrow was pressed, unlike Enter.
        if (event.shiftKey) return false
        pick(item)
        return true
      case 'Enter':
        // Who hasn't looked at the list means the text as it stands.
        if (event.shiftKey || !chosenByKey) return false
        pick(item)
        return true
      case 'Escape':
        setDismissed(query)
        return true
      default:
        return false
    }
  }

  return (
    <div ref={anchor} {...stylex.props(styles.anchor)}>
      {render({
        // A box for many lines can't be a combobox, but may have suggestions.
        'aria-autocomplete': 'list',
        ...(open && { 'aria-controls': listId, 'aria-activedescendant': `${listId}-${highlighted}` }),
        onKeyDown(event) {
          // A key that was taken must neither act on the text, as Enter would with a line break,
          // nor reach handlers further up.
          if (!takeKey(event)) return
          event.preventDefault()
          event.stopPropagation()
        },
        // Typing brings back a list closed with Escape and starts again from the first item.
        onInput() {
          setDismissed(null)
          setHighlight(NO_HIGHLIGHT)
        },
        onFocus: () => setFocus(true),
        onBlur() {
          // A window that loses the focus takes it from its fields too, and gives it back.
          if (!document.hasFocus()) return
          // The focus has really moved within the page. Forgetting the dismissal lets the list
          // open again when the user comes back.
          setFocus(false)
          setDismissed(null)
        },
      })}
      {query !== null && (
        <Popover open={open} onOpenChange={(next) => !next && setDismissed(query)}>
          <PopoverContent
            variant="list"
            side="top"
            align="start"
            anchor={anchor}
            matchAnchorWidth
            initialFocus={false}
            finalFocus={false}
            onMouseDown={(event) => event.preventDefault()}
            id={listId}
            role="listbox"
            aria-label={label}
          >
            {items.map((item, index) => (
              <CommandOption
                key={item.value}
                id={`${listId}-${index}`}
                item={item}
                highlighted={index === highlighted}
                onPick={() => pick(item)}
              />
            ))}
          </PopoverContent>
        </Popover>
      )}
    </div>
  )
}

interface CommandOptionProps {
  id: string
  item: CommandItem
  highlighted: boolean
  onPick: () => void
}

function CommandOption({ id, item, highlighted, onPick }: CommandOptionProps) {
  const element = useRef<HTMLButtonElement>(null)
  // The focus never enters the list, so the browser doesn't scroll to the highlighted option on
  // its own. `nearest` leaves the list still when the option is already in view.
  useEffect(() => {
    if (highlighted) element.current?.scrollIntoView({ block: 'nearest' })
  }, [highlighted])
  return (
    <button
      ref={element}
      type="button"
      id={id}
      role="option"
      tabIndex={-1}
      aria-selected={highlighted}
      {...(highlighted && { 'data-highlighted': '' })}
      onClick={onPick}
      {...stylex.props(typographyStyles.body2, popupMenuStyles.item, styles.option)}
    >
      {item.label}
      <Text variant="body3" color="textTertiary" numberOfLines={2}>
        {item.description}
      </Text>
    </button>
  )
}

const styles = stylex.create({
  anchor: { flexGrow: 1, flexShrink: 1, minWidth: 0 },
  option: {
    flexDirection: 'column',
    alignItems: 'flex-start',
    gap: 0,
    width: '100%',
    borderWidth: 0,
    textAlign: 'start',
  },
})
