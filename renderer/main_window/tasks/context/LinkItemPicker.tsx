/*
 * Shows a button whose popover searches for an item to link and hands the chosen one to the owner.
 * The limit and the excluded ids both come from the owner's items plus those still being linked,
 * so a pending item takes up a place and isn't offered again. Choosing closes the popover at once;
 * the owner's promise only decides when the item stops being pending.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { LinkIcon } from '@phosphor-icons/react/Link'
import * as stylex from '@stylexjs/stylex'
import type { ContextItem, Id } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { Tooltip } from '~/ui/tooltip/Tooltip.tsx'
import { useAnalytics } from '../../core/analytics/useAnalytics.ts'
import type { LinkableEntityKind, WorkItemKind } from '../../core/vocabulary/labels.ts'
import { contextItemEntityId } from '../../entities/contextItems.ts'
import { ContextItemSearchList } from '../../entities/ContextItemSearchList.tsx'
import { WORK_CONTEXT_MAX_COUNT } from './workContext.ts'

export interface LinkItemPickerProps {
  workspaceId: Id
  parentType: WorkItemKind
  /** What is linked already. */
  items: readonly ContextItem[]
  /** Ends when the item is linked, or can't be. */
  onAdd: (item: ContextItem) => Promise<unknown>
  label: string
  kinds?: readonly LinkableEntityKind[]
}

/** Links one item to a task or project. */
export function LinkItemPicker(props: LinkItemPickerProps) {
  const { workspaceId, parentType, items, onAdd, label, kinds } = props
  const { t } = useLingui()
  const { capture } = useAnalytics()
  const [open, setOpen] = useState(false)
  const [adding, setAdding] = useState<ContextItem[]>([])
  // With 39 items linked and one on its way this holds 40, so the button is disabled before the
  // service has answered.
  const linked = [...items, ...adding]
  const full = linked.length >= WORK_CONTEXT_MAX_COUNT

  const changeOpen = (next: boolean) => {
    setOpen(next)
    // Closing isn't captured, and the count leaves out items still being linked.
    if (next) {
      capture('context:picker_open', { parent_type: parentType, attached_count: items.length, is_create: false })
    }
  }
  const add = (item: ContextItem) => {
    setOpen(false)
    // The updater form keeps additions that overlap from overwriting each other.
    setAdding((all) => [...all, item])
    // Success and failure end alike: a linked item is then expected in `items`, while a failed one
    // can be picked again. Comparing by identity removes just this object.
    const end = () => setAdding((all) => all.filter((each) => each !== item))
    onAdd(item).then(end, end)
  }
  const trigger = (
    <PopoverTrigger
      disabled={full}
      render={
        <Button type="button" variant="ghost" size="sm" Icon={LinkIcon}>
          {label}
        </Button>
      }
    />
  )
  return (
    <Popover open={open} onOpenChange={changeOpen}>
      {full ? <Tooltip content={t`You can add up to ${WORK_CONTEXT_MAX_COUNT} items`}>{trigger}</Tooltip> : trigger}
      <PopoverContent align="start" aria-label={label} style={styles.popup}>
        <ContextItemSearchList
          workspaceId={workspaceId}
          kinds={kinds}
          excludedIds={linked.map(contextItemEntityId)}
          onSelect={add}
          disabled={full}
        />
      </PopoverContent>
    </Popover>
  )
}

const styles = stylex.create({ popup: { width: 400, maxWidth: 'var(--available-width)', padding: 0 } })
