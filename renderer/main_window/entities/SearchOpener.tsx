import type { KeyboardEvent } from 'react'
import { flushSync } from 'react-dom'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { Button, type ButtonProps } from '~/ui/button/Button.tsx'

interface SearchOpenerProps extends Pick<ButtonProps, 'size' | 'disabled' | 'autoFocus' | 'children'> {
  /** Shows a search that takes the focus. */
  onOpen: () => void
}

/** Whoever adds one after the other types the next name at once: its first letter opens the search, and stands in it. */
export function SearchOpener({ onOpen, ...button }: SearchOpenerProps) {
  const openByLetter = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent) => {
    // The browser writes the letter where the focus is once this has run.
    if (key.length === 1 && key !== ' ' && !ctrlKey && !metaKey && !altKey && !button.disabled) flushSync(onOpen)
  }
  return <Button variant="ghost" Icon={PlusIcon} {...button} onClick={onOpen} onKeyDown={openByLetter} />
}
