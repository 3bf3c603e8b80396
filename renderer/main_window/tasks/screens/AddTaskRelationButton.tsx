/*
 * Shows a button that opens a popover for relating the task to another one. The open state is kept
 * here, so the picker inside can close the popover through onClose once it is done.
 */
import { useRef, useState } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { AddTaskRelationPicker, type NewTaskRelation } from './AddTaskRelationPicker.tsx'

export function AddTaskRelationButton(props: NewTaskRelation) {
  const { t } = useLingui()
  const [open, setOpen] = useState(false)
  // Shared by both sides: the picker attaches it to its list of kinds, and the popover moves the
  // focus there on opening.
  const kindListRef = useRef<HTMLDivElement>(null)
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger
        render={
          <Button variant="ghost" size="sm" Icon={PlusIcon}>
            <Trans>Add</Trans>
          </Button>
        }
      />
      <PopoverContent align="end" aria-label={t`Add relation`} initialFocus={kindListRef} style={styles.popup}>
        <AddTaskRelationPicker {...props} kindListRef={kindListRef} onClose={() => setOpen(false)} />
      </PopoverContent>
    </Popover>
  )
}

/**
 * The popup shrinks below 320 pixels where there is less room.
 */
const styles = stylex.create({ popup: { width: 320, maxWidth: 'var(--available-width)', padding: 0 } })
