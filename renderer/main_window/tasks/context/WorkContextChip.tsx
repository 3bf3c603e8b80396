/*
 * Shows a chip that counts the chosen items and opens a panel to add or remove them. The list
 * belongs to the owner: each change builds a new array and goes out through `onValueChange`, and
 * nothing is sent to the service from here. The popover keeps its own open state, so opening it is
 * only observed for analytics.
 */
import { Plural, useLingui } from '@lingui/react/macro'
import { LinkIcon } from '@phosphor-icons/react/Link'
import * as stylex from '@stylexjs/stylex'
import type { ContextItem, Id } from '~/api/index.ts'
import { Chip } from '~/ui/field/Chip.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { useAnalytics } from '../../core/analytics/useAnalytics.ts'
import type { WorkItemKind } from '../../core/vocabulary/labels.ts'
import { ContextItemsPanel } from '../../entities/ContextItemsPanel.tsx'
import { WORK_CONTEXT_MAX_COUNT } from './workContext.ts'

export interface WorkContextChipProps {
  workspaceId: Id
  parentType: WorkItemKind
  value: readonly ContextItem[]
  onValueChange: (items: ContextItem[]) => void
  disabled?: boolean
}

/** Collects the related items of a task or project that is being created. */
export function WorkContextChip({ workspaceId, parentType, value, onValueChange, disabled }: WorkContextChipProps) {
  const { t } = useLingui()
  const { capture } = useAnalytics()
  // Only opening is captured, with the number of items chosen by then; `is_create` tells it apart
  // from the picker for an existing task or project.
  const announce = (open: boolean) => {
    if (open) capture('context:picker_open', { parent_type: parentType, attached_count: value.length, is_create: true })
  }
  // At 39 items the panel still gets `onAdd`; at 40 it gets undefined, so the limit is kept by
  // withholding the function. Removal compares by identity, so the panel has to hand back the very
  // object it was given in `items`.
  return (
    <Popover onOpenChange={announce}>
      <PopoverTrigger
        disabled={disabled}
        render={
          <Chip Icon={LinkIcon} value={value} placeholder={t`Resources`}>
            <Plural value={value.length} one="# resource" other="# resources" />
          </Chip>
        }
      />
      <PopoverContent align="start" aria-label={t`Resources`} style={styles.popup}>
        <ContextItemsPanel
          workspaceId={workspaceId}
          items={value}
          title={t`Resources`}
          pickerTitle={t`Add resource`}
          onAdd={value.length < WORK_CONTEXT_MAX_COUNT ? (item) => onValueChange([...value, item]) : undefined}
          onRemove={(item) => onValueChange(value.filter((other) => other !== item))}
          disabled={disabled}
        />
      </PopoverContent>
    </Popover>
  )
}

const styles = stylex.create({ popup: { width: 360, padding: 8 } })
