/*
 * Lists projects and tasks as rows that link to their pages, each with a control for unlinking if
 * the caller allows it. The list builds entries of key, row, address and remove action and leaves
 * their layout to LinkList. The row is exported because the picker draws its results with it too,
 * so an item looks the same in both.
 */
import { useLingui } from '@lingui/react/macro'
import { StatusCategoryIcon } from '../../tasks/fields/StatusCategoryIcon.tsx'
import { workItemTitle } from '../../core/vocabulary/labels.ts'
import { AccessoryGlyph } from '../AccessoryGlyph.tsx'
import { ContextItemRowLayout } from '../ContextItemRow.tsx'
import { LinkList } from '../LinkList.tsx'
import { workItemId, workItemPath, type WorkItem } from './workItems.ts'

export interface WorkItemListProps {
  items: WorkItem[]
  onRemove?: (item: WorkItem) => void
  disabled?: boolean
}

/** Projects and tasks as links to their pages. */
export function WorkItemList({ items, onRemove, disabled }: WorkItemListProps) {
  const { t } = useLingui()
  // Without onRemove the entry's `remove` is undefined. The title goes into the label so that each
  // control says which item it unlinks.
  const entries = items.map((item) => {
    const title = workItemTitle(item)
    return {
      key: workItemId(item),
      row: <WorkItemRow item={item} />,
      href: workItemPath(item),
      remove: onRemove && { label: t`Unlink ${title}`, onClick: () => onRemove(item) },
    }
  })
  return <LinkList entries={entries} disabled={disabled} />
}

export function WorkItemRow({ item }: { item: WorkItem }) {
  const parts =
    item.type === 'project'
      ? [item.data.status?.name, item.data.lead?.name]
      : [item.data.key, item.data.status.name, item.data.project?.name]
  return (
    <ContextItemRowLayout
      media={
        item.type === 'project' ? (
          <AccessoryGlyph accessory={item.data.accessory} variant="project" size="md" />
        ) : (
          <StatusCategoryIcon category={item.data.status.category} size={16} />
        )
      }
      title={workItemTitle(item)}
      secondary={parts.filter(Boolean).join(' · ')}
    />
  )
}
