/*
 * A combobox for naming a speaker, in which the typed text is itself the value. Suggestions come
 * in groups from the caller, and a text that matches none of them gets an entry of its own on top
 * for adding it. Groups become items with keys, and freeTextComboboxProps joins them to the text,
 * so picking an entry simply writes its name into the value.
 */
import { useEffect, useRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import { Combobox, ComboboxCollection, ComboboxGroup } from '~/ui/combobox/Combobox.tsx'
import {
  ComboboxContent,
  ComboboxEmpty,
  ComboboxGroupLabel,
  ComboboxItem,
  ComboboxList,
} from '~/ui/combobox/ComboboxContent.tsx'
import { ComboboxInput } from '~/ui/combobox/ComboboxInput.tsx'
import { freeTextComboboxProps, isSameText } from './freeTextCombobox.ts'

/**
 * Keys have to differ between groups and shouldn't be "create", which the group for a new name
 * uses.
 */
export interface SpeakerNameGroup {
  key: string
  label?: string
  names: string[]
}

interface NameItem {
  kind: 'suggestion' | 'create'
  key: string
  name: string
}

interface NameItems {
  key: string
  label?: string
  items: NameItem[]
}

/**
 * The group's key is part of each item's key, so a name suggested in two groups gives two distinct
 * items: suggestion-a-Ana and suggestion-b-Ana.
 */
const itemsOf = ({ key, label, names }: SpeakerNameGroup): NameItems => ({
  key,
  label,
  items: names.map((name) => ({ kind: 'suggestion', key: `suggestion-${key}-${name}`, name })),
})

export interface SpeakerNamePickerProps {
  value: string
  onValueChange: (name: string) => void
  groups: SpeakerNameGroup[]
  placeholder?: string
}

/** Names a speaker: one of the suggested names, or any other. */
export function SpeakerNamePicker({ value, onValueChange, groups, placeholder }: SpeakerNamePickerProps) {
  const { t } = useLingui()
  const input = useRef<HTMLInputElement>(null)
  // Runs once after mounting, so typing can start right away and later renders don't pull the
  // focus back.
  useEffect(() => input.current?.focus(), [])
  const typed = value.trim()
  // Looks through all groups without regard to case or outer blanks: with Ana suggested, " ana "
  // offers no new entry, while "Anabel" does.
  const isNew = typed !== '' && !groups.some(({ names }) => names.some((name) => isSameText(name, typed)))
  // Empty groups are left out so that no label stands above nothing. Filtering also makes a new
  // array, which is why the unshift below doesn't alter the caller's groups.
  const shown = groups.filter(({ names }) => names.length > 0).map(itemsOf)
  if (isNew) shown.unshift({ key: 'create', items: [{ kind: 'create', key: 'create', name: typed }] })

  const addText = (createLabel: string) => t`Add ‘${createLabel}’ as new speaker`
  return (
    <Combobox
      items={shown}
      {...freeTextComboboxProps<NameItem>({
        query: value,
        onQueryChange: onValueChange,
        options: shown.flatMap(({ items }) => items),
        keyOf: ({ key }) => key,
        labelOf: ({ name }) => name,
      })}
    >
      <ComboboxInput ref={input} aria-label={t`Who's speaking?`} placeholder={placeholder} />
      <ComboboxContent>
        <ComboboxEmpty>{t`Type a name`}</ComboboxEmpty>
        <ComboboxList>
          {(group: NameItems) => (
            <ComboboxGroup key={group.key} items={group.items}>
              {group.label && <ComboboxGroupLabel>{group.label}</ComboboxGroupLabel>}
              <ComboboxCollection>
                {(item: NameItem) => (
                  <ComboboxItem key={item.key} value={item}>
                    {item.kind === 'create' ? addText(item.name) : item.name}
                  </ComboboxItem>
                )}
              </ComboboxCollection>
            </ComboboxGroup>
          )}
        </ComboboxList>
      </ComboboxContent>
    </Combobox>
  )
}
