import type { KeyboardEvent } from 'react'
import { flushSync } from 'react-dom'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { Button, type ButtonProps } from '~/ui/button/Button.tsx'
import { isPlain, isText } from '~/ui/focus/keyPlaces.ts'

interface SearchOpenerProps extends Pick<ButtonProps, 'size' | 'disabled' | 'autoFocus' | 'children'> {
  /** Shows a search that takes the focus. */
  onOpen: () => void
}

/** Whoever adds one after the other types the next name at once: its first letter opens the search, and stands in it. */
export function SearchOpener({ onOpen, ...button }: SearchOpenerProps) {
  const openByLetter = (event: KeyboardEvent) => {
    // The browser writes the letter where the focus is once this has run.
    if (isText(event.key) && event.key !== ' ' && isPlain(event) && !button.disabled) flushSync(onOpen)
  }
  return <Button variant="ghost" Icon={PlusIcon} {...button} onClick={onOpen} onKeyDown={openByLetter} />
}
