/*
 * Lets the user pick a speaker in a combobox and then, in a menu beside the picked item, how far
 * the change reaches. Typed text goes into `query`, from which the groups of items are built again
 * on each render. Picking an item doesn't report it yet: it waits in `pending`, which opens the
 * menu, and the menu's choice calls `onApply` and then `onClose`. The combobox is open for as long
 * as it is mounted, so the parent has to unmount the picker on `onClose`.
 */
import { useEffect, useRef, useState, type MouseEvent } from 'react'
import { useLingui } from '@lingui/react/macro'
import { CaretRightIcon } from '@phosphor-icons/react/CaretRight'
import * as stylex from '@stylexjs/stylex'
import type { Id, TranscriptSpeaker } from '~/api/index.ts'
import { Combobox, ComboboxCollection, ComboboxGroup } from '~/ui/combobox/Combobox.tsx'
import {
  ComboboxContent,
  ComboboxEmpty,
  ComboboxGroupLabel,
  ComboboxItem,
  ComboboxList,
} from '~/ui/combobox/ComboboxContent.tsx'
import { ComboboxInput } from '~/ui/combobox/ComboboxInput.tsx'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem } from '~/ui/menu/DropdownMenu.tsx'
import { buildSpeakerItems, type SpeakerItem, type SpeakerItemGroup } from './speakerItems.ts'
import type { SpeakerChangeScope, SpeakerChoice } from '../editing/transcriptChanges.ts'

export interface TranscriptSpeakerPickerProps {
  speakerId: Id
  speakerName: string
  speakers: readonly TranscriptSpeaker[]
  suggestedNames: readonly string[]
  onApply: (choice: SpeakerChoice, scope: SpeakerChangeScope) => void
  onClose: () => void
}

/**
 * A suggested name and a typed one both become new speakers: neither item has an id, so the name
 * is all there is to pass on.
 */
const choiceOf = (item: SpeakerItem): SpeakerChoice =>
  item.kind === 'speaker' ? { type: 'existing', speaker: item.speaker } : { type: 'new', name: item.name }

/**
 * Searches upwards from the target, so a press on something inside a menu item counts too.
 */
const isInMenu = (target: EventTarget | null): boolean =>
  target instanceof Element && target.closest('[role=menu]') !== null

/** Chooses who says a paragraph, and then whether it is for this paragraph alone. */
export function TranscriptSpeakerPicker({
  speakerId,
  speakerName,
  speakers,
  suggestedNames,
  onApply,
  onClose,
}: TranscriptSpeakerPickerProps) {
  const { t } = useLingui()
  const input = useRef<HTMLInputElement>(null)
  const [query, setQuery] = useState('')
  // The picked item that waits for its scope, and the element that the menu stands beside. Null
  // keeps the menu closed.
  const [pending, setPending] = useState<{ item: SpeakerItem; anchor: Element; byKeyboard: boolean } | null>(null)
  // Without `preventScroll` the browser could scroll the transcript to bring the field into view.
  useEffect(() => input.current?.focus({ preventScroll: true }), [])

  const groups = buildSpeakerItems({ query, speakers, suggestedNames })
  const labels = { speakers: t`Speakers`, suggestions: t`Suggestions` }
  const addText = (createLabel: string) => t`Add ‘${createLabel}’ as new speaker`
  // Undefined for a speaker who isn't listed; the combobox then has no selected value.
  const own = speakers.find(({ id }) => id === speakerId)

  // A click made with the keyboard has a `detail` of 0, while one made with the mouse counts from
  // 1.
  function choose(item: SpeakerItem, { currentTarget: anchor, detail }: MouseEvent): void {
    // The paragraph has this speaker already, so there is no scope to ask for.
    if (item.kind === 'speaker' && item.speaker.id === speakerId) onClose()
    else setPending({ item, anchor, byKeyboard: detail === 0 })
  }

  const apply = (scope: SpeakerChangeScope) => {
    if (pending) onApply(choiceOf(pending.item), scope)
    onClose()
  }

  return (
    <>
      <Combobox<SpeakerItem>
        open
        autoHighlight
        items={groups}
        value={own ? { kind: 'speaker', speaker: own, name: own.name, key: `speaker-${own.id}` } : null}
        itemToStringLabel={({ name }) => name}
        isItemEqualToValue={(a, b) => a.key === b.key}
        inputValue={query}
        onTextChange={setQuery}
        onOpenChange={(open, details) => {
          // Pressing an item must not close the picker, because the scope is still to be chosen.
          // While an item waits, focus that moves into the menu and presses inside it would
          // otherwise count as leaving the combobox.
          const staysOpen =
            details.reason === 'item-press' ||
            (pending && (details.reason === 'focus-out' || isInMenu(details.event.target)))
          if (open || staysOpen) details.cancel()
          else onClose()
        }}
      >
        <ComboboxInput
          ref={input}
          size="sm"
          aria-label={t`Change speaker`}
          placeholder={speakerName}
          style={styles.field}
        />
        <ComboboxContent>
          <ComboboxEmpty>{t`No speakers found`}</ComboboxEmpty>
          <ComboboxList>
            {(group: SpeakerItemGroup) => (
              <ComboboxGroup key={group.key} items={group.items}>
                {group.label && <ComboboxGroupLabel>{labels[group.label]}</ComboboxGroupLabel>}
                <ComboboxCollection>
                  {(item: SpeakerItem) => (
                    <ComboboxItem
                      key={item.key}
                      value={item}
                      IconEnd={item.key === `speaker-${speakerId}` ? undefined : CaretRightIcon}
                      onClick={(event) => choose(item, event)}
                    >
                      {item.kind === 'create' ? addText(item.name) : item.name}
                    </ComboboxItem>
                  )}
                </ComboboxCollection>
              </ComboboxGroup>
            )}
          </ComboboxList>
        </ComboboxContent>
      </Combobox>
      <DropdownMenu
        modal={false}
        open={pending !== null}
        onOpenChange={(open) => {
          // Opening comes from `choose` alone. Closing the menu without a choice drops the picked
          // item but keeps the picker, with the focus back in the field for another pick.
          if (open) return
          setPending(null)
          input.current?.focus({ preventScroll: true })
        }}
      >
        <DropdownMenuContent anchor={pending?.anchor} byKeyboard={pending?.byKeyboard} side="right" align="start">
          <DropdownMenuItem onClick={() => apply('caption')}>{t`Apply to these captions only`}</DropdownMenuItem>
          <DropdownMenuItem onClick={() => apply('speaker')}>
            {t`Apply to all captions from ‘${speakerName}’`}
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
    </>
  )
}

const styles = stylex.create({ field: { maxWidth: 260, height: 24 } })
