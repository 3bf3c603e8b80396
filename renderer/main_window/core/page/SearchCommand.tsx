import { useState } from 'react'
import { Command, CommandInput, CommandList, type CommandListProps } from '~/ui/command/Command.tsx'
import { readiness, sending } from '~/ui/focus/toCome.ts'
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
  /** What was chosen is on its way, and closes the dialog around the search. */
  isSending?: boolean
}

/** Searches records of the service, with the results always in view: for panels and dialogs. */
export function SearchCommand({
  search: { text, setText, query },
  ids,
  placeholder,
  label = placeholder,
  loading,
  isSending = false,
  ...list
}: SearchCommandProps) {
  const [marked, setMarked] = useState({ query, id: '' })
  const markedId = marked.query === query && ids.includes(marked.id) ? marked.id : ids[0]

  return (
    <Command
      // What is listed before still belongs to another text.
      {...readiness(text.trim() === query && !loading)}
      {...sending(isSending)}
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
      />
      <CommandList label={label} {...list} />
    </Command>
  )
}
