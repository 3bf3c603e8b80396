/*
 * Shows a place as a chip that opens a popover with a text input. The text belongs to the caller
 * and is reported as it is typed, so there is nothing to confirm: closing the popover, by Enter or
 * otherwise, neither saves nor discards anything. Only whether the popover is open is kept here.
 */
import { useState, type KeyboardEvent } from 'react'
import { useLingui } from '@lingui/react/macro'
import { MapPinIcon } from '@phosphor-icons/react/MapPin'
import * as stylex from '@stylexjs/stylex'
import { Chip } from '~/ui/field/Chip.tsx'
import { ChipField } from '~/ui/field/ChipField.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'

export interface LocationFieldProps {
  value: string
  onValueChange: (text: string) => void
}

/** Where people met. */
export function LocationField({ value, onValueChange }: LocationFieldProps) {
  const { t } = useLingui()
  const [isOpen, setOpen] = useState(false)
  // Trimmed for the chip alone. The input keeps the raw value, since trimming there would swallow
  // the blank between two words while the user is still typing. A value of blanks only gives the
  // chip an empty text.
  const place = value.trim()
  const closeOnEnter = (event: KeyboardEvent) => {
    // The Enter that ends a composed word belongs to the input method.
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return
    // In a form, Enter in a text input would by default submit it; here it should only close the
    // popover.
    event.preventDefault()
    setOpen(false)
  }
  return (
    <Popover open={isOpen} onOpenChange={setOpen}>
      <PopoverTrigger
        render={
          <Chip value={place} placeholder={t`Location`} Icon={MapPinIcon}>
            {place}
          </Chip>
        }
      />
      <PopoverContent align="start" aria-label={t`Location`}>
        {/* Under the service's name for it, so that a message about the place stands here. */}
        <ChipField name="input.location">
          <TextInput
            aria-label={t`Location`}
            placeholder={t`e.g. Conference room A`}
            value={value}
            onValueChange={onValueChange}
            onKeyDown={closeOnEnter}
            style={styles.input}
            {...FIELD_LIMITS.recordingLocation.field}
          />
        </ChipField>
      </PopoverContent>
    </Popover>
  )
}

const styles = stylex.create({ input: { width: 240 } })
