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
  onAdd: (item: ContextItem) => void
  label: string
  kinds?: readonly LinkableEntityKind[]
}

/** Links one item to a task or project. */
export function LinkItemPicker(props: LinkItemPickerProps) {
  const { workspaceId, parentType, items, onAdd, label, kinds } = props
  const { t } = useLingui()
  const { capture } = useAnalytics()
  const [open, setOpen] = useState(false)
  const full = items.length >= WORK_CONTEXT_MAX_COUNT

  const changeOpen = (next: boolean) => {
    setOpen(next)
    if (next) {
      capture('context:picker_open', { parent_type: parentType, attached_count: items.length, is_create: false })
    }
  }
  const add = (item: ContextItem) => {
    onAdd(item)
    setOpen(false)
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
          excludedIds={items.map(contextItemEntityId)}
          onSelect={add}
          disabled={full}
        />
      </PopoverContent>
    </Popover>
  )
}

const styles = stylex.create({ popup: { width: 400, maxWidth: 'var(--available-width)', padding: 0 } })
