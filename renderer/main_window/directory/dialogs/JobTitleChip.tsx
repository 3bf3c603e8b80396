/*
 * Shows a contact's job title as a chip that opens a popover with a text input. The text belongs
 * to the parent and is reported on each change, while the chip itself keeps just whether the
 * popover is open. Closing therefore has nothing to save and nothing to undo.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { BriefcaseIcon } from '@phosphor-icons/react/Briefcase'
import * as stylex from '@stylexjs/stylex'
import { Chip } from '~/ui/field/Chip.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'

export interface JobTitleChipProps {
  value: string
  onValueChange: (text: string) => void
}

/** A short text that seldom matters, so it is typed in a popover. */
export function JobTitleChip({ value, onValueChange }: JobTitleChipProps) {
  const { t } = useLingui()
  // Held here rather than left to the popover, because the key handler of the input has to close
  // it as well.
  const [open, setOpen] = useState(false)
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger
        render={
          <Chip Icon={BriefcaseIcon} value={value.trim()} placeholder={t`Job title`} aria-label={t`Job title`}>
            {value}
          </Chip>
        }
      />
      <PopoverContent align="start" aria-label={t`Job title`} style={styles.popup}>
        <TextInput
          {...FIELD_LIMITS.contactJobTitle.field}
          variant="ghost"
          autoComplete="off"
          aria-label={t`Job title`}
          placeholder={t`Operations manager`}
          value={value}
          onValueChange={onValueChange}
          onKeyDown={(event) => {
            // While an input method is composing, Enter accepts the suggested characters, as when
            // typing Japanese. Without the isComposing test that keypress would close the popover
            // in the middle of a word.
            if (event.key !== 'Enter' || event.nativeEvent.isComposing) return
            // The form around it isn't finished with this.
            event.preventDefault()
            setOpen(false)
          }}
        />
      </PopoverContent>
    </Popover>
  )
}

const styles = stylex.create({ popup: { width: 260, padding: spacing.xs } })
