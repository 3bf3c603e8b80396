/*
 * Draws the message box together with its list of slash commands. The text belongs to the parent:
 * typing and a chosen command go out through `onChange` and come back as `text`, while the box
 * itself keeps just the command token at the caret and two refs. `look` refreshes token and caret
 * on each change or selection, and the effect on `text` uses the refs to tell the user's own
 * typing from text that was added from outside.
 */
import { useLayoutEffect, useRef, useState, type ClipboardEventHandler, type KeyboardEvent } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Textarea } from '~/ui/field/Textarea.tsx'
import { isOccupied } from '~/ui/focus/keyPlaces.ts'
import { sizes } from '~/ui/tokens.stylex'
import { SLASH_COMMANDS } from '../chatInput.ts'
import { prefixedTokenAtCaret, replacePrefixedToken, type PrefixedToken } from './prefixedToken.ts'
import { SlashCommandCombobox } from './SlashCommandCombobox.tsx'

export interface ChatTextBoxProps {
  text: string
  onChange: (text: string) => void
  onSend: () => void
  onPaste?: ClipboardEventHandler<HTMLTextAreaElement>
  autoFocus?: boolean
  inline?: boolean
}

const PREFIX = '/'

/** A command stands at the beginning or the end of a message, and nowhere else. */
function findCommandToken({ value, selectionStart, selectionEnd }: HTMLTextAreaElement): PrefixedToken | null {
  if (selectionStart !== selectionEnd) return null
  const token = prefixedTokenAtCaret(value, selectionStart, PREFIX)
  // In "Do /au" the token ends with the text and counts; in "Do /au now" it touches neither end
  // and is dropped.
  return token && (token.start === 0 || token.end === value.length) ? token : null
}

const keyOf = (token: PrefixedToken | null) => token && `${token.start}:${token.query}`

/** Where a message is written: Enter sends it, Shift+Enter begins a new line, "/" offers commands. */
export function ChatTextBox({ text, onChange, onSend, onPaste, autoFocus, inline = false }: ChatTextBoxProps) {
  const { t, i18n } = useLingui()
  const box = useRef<HTMLTextAreaElement>(null)
  const [token, setToken] = useState<PrefixedToken | null>(null)
  const caret = useRef(0)
  const last = useRef(text)
  // Keeping the known object spares a render. `end` is compared besides the key because it can
  // change alone: with the caret behind "/au", shortening "/auto" to "/aut" leaves the key at
  // "0:au" but moves the end from 5 to 4.
  const look = (element: HTMLTextAreaElement) => {
    caret.current = element.selectionEnd
    const found = findCommandToken(element)
    // Almost always there is none, and nothing is drawn for it.
    setToken((known) => (keyOf(known) === keyOf(found) && known?.end === found?.end ? known : found))
  }

  useLayoutEffect(() => {
    if (!autoFocus || isOccupied()) return
    box.current!.focus()
    // Who comes back to a text goes on at its end.
    box.current!.setSelectionRange(box.current!.value.length, box.current!.value.length)
  }, [autoFocus])

  // A value set from outside can move the caret to the end. If the text only grew at its end, the
  // caret goes back to where `look` last saw it; after typing both agree and nothing happens. An
  // empty former text is left out, since every text starts with it.
  useLayoutEffect(() => {
    const { selectionEnd } = box.current!
    // What couldn't be sent comes back behind what one is writing by then.
    const isLonger = last.current !== '' && text !== last.current && text.startsWith(last.current)
    last.current = text
    if (!isLonger) caret.current = selectionEnd
    else if (selectionEnd !== caret.current) box.current!.setSelectionRange(caret.current, caret.current)
  }, [text])

  const insert = (name: string) => {
    if (!token) return
    onChange(replacePrefixedToken(text, token, PREFIX + name))
    requestAnimationFrame(() => {
      // The slash and the space behind the name make the 2: "/a" becomes "/autofill ", and the
      // caret goes to 0 + 8 + 2 = 10. It waits for a frame because the effect above may first put
      // the caret back to 2.
      const caret = token.start + name.length + 2
      box.current?.focus()
      box.current?.setSelectionRange(caret, caret)
    })
  }

  const sendOnEnter = (event: KeyboardEvent) => {
    // While an input method is composing, Enter confirms the characters and must not send.
    if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return
    event.preventDefault()
    event.stopPropagation()
    onSend()
  }

  // Without a token this is empty and lets all commands through, just as a lone "/" does; only
  // `keyOf(token)`, then null, tells the two apart.
  const query = token?.query ?? ''
  return (
    <SlashCommandCombobox
      query={keyOf(token)}
      items={SLASH_COMMANDS.filter(({ name }) => name.startsWith(query)).map(({ name, description }) => ({
        value: name,
        label: PREFIX + name,
        description: i18n._(description),
      }))}
      label={t`Commands`}
      onSelect={insert}
      render={({ onKeyDown, ...combobox }) => (
        <Textarea
          {...combobox}
          ref={box}
          variant="transparent"
          size={inline ? 'md' : 'lg'}
          rows={1}
          autoResize
          aria-label={t`Message`}
          placeholder={t`Ask anything about your workspace`}
          value={text}
          onChange={({ currentTarget }) => {
            look(currentTarget)
            onChange(currentTarget.value)
          }}
          onSelect={({ currentTarget }) => look(currentTarget)}
          onPaste={onPaste}
          onKeyDown={(event) => {
            // The combobox comes first: a key that it has used, marked by `preventDefault`, must
            // not send the message as well.
            onKeyDown?.(event)
            if (!event.defaultPrevented) sendOnEnter(event)
          }}
          style={inline ? styles.inline : styles.tall}
        />
      )}
    />
  )
}

const styles = stylex.create({
  // A line is as high as the button beside it, and its text in the middle.
  inline: { maxHeight: 120, paddingBlock: `calc((${sizes.controlSm} - 1lh) / 2)` },
  tall: { maxHeight: 200 },
})
