import { useState } from 'react'
import { Command, CommandInput, CommandList, type CommandListProps } from '~/ui/command/Command.tsx'
import { useSearchKeys } from '~/ui/popover/useSearchKeys.ts'
import type { usePickerSearch } from './useRemotePicker.ts'

export interface SearchCommandProps extends Pick<CommandListProps, 'fixedHeight' | 'state' | 'more' | 'children'> {
  search: ReturnType<typeof usePickerSearch>
  /** The `value`s of the results' `CommandItem`s, in their order. */
  ids: readonly string[]
  /** Also names the list. */
  placeholder: string
  label?: string
  /** The first results for the text haven't arrived. */
  loading: boolean
}

/** Searches records of the service, with the results always in view: for panels and dialogs. */
export function SearchCommand({
  search: { text, setText, query, hurry },
  ids,
  placeholder,
  label = placeholder,
  loading,
  ...list
}: SearchCommandProps) {
  const [marked, setMarked] = useState({ query, id: '' })
  const handleKey = useSearchKeys(text.trim() === query && !loading, hurry)
  const markedId = marked.query === query && ids.includes(marked.id) ? marked.id : ids[0]

  return (
    <Command
      shouldFilter={false}
      label={label}
      // By itself it would mark nothing among results that replace others.
      value={markedId ?? ''}
      onValueChange={(id) => setMarked({ query, id })}
    >
      <CommandInput
        // eslint-disable-next-line jsx-a11y/no-autofocus
        autoFocus
        placeholder={placeholder}
        value={text}
        onValueChange={setText}
        onKeyDown={handleKey}
      />
      <CommandList label={label} {...list} />
    </Command>
  )
}
