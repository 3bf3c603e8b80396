/*
 * Shows a location or folder as a card that is one button and hands the whole item to onOpen when
 * pressed. Locations get the larger size. The list role sits on a wrapper because the card itself
 * has the role of a button.
 */
import { useLingui } from '@lingui/react/macro'
import { Item } from '~/ui/item/Item.tsx'
import { DriveItemLabel } from './DriveItemLabel.tsx'
import { driveItemName, type DriveContainer } from './driveItems.ts'
import { OpenMark } from './marks.tsx'

/** A location or folder to open. */
export function DriveContainerCard({ item, onOpen }: { item: DriveContainer; onOpen: (item: DriveContainer) => void }) {
  const { t } = useLingui()
  return (
    <div role="listitem">
      <Item
        variant="card"
        size={item.kind === 'location' ? 'lg' : 'md'}
        hoverable
        role="button"
        render={<button type="button" />}
        title={driveItemName(item, t)}
        onClick={() => onOpen(item)}
      >
        <DriveItemLabel item={item} />
        <OpenMark />
      </Item>
    </div>
  )
}
