/*
 * Draws one list of a drag-and-drop root and makes the list itself a place to drop on. It
 * registers its items with the root, indexes them by id and hands both down through contexts, from
 * which items learn their container and insertion lines find their neighbours. The rows go through
 * `ListRows`, which receives the list's element once that is mounted.
 */
import { use, useEffect, useMemo, useState, type ComponentPropsWithRef } from 'react'
import { useRender } from '@base-ui/react/use-render'
import { useDragOperation } from '@dnd-kit/react'
import * as stylex from '@stylexjs/stylex'
import { ListRows } from '../long-list/ListRows.tsx'
import type { Style, Styled } from '../scales.ts'
import { colors, radii, sizes } from '../tokens.stylex'
import { ContainerContext, ContainerIdContext, DepthContext, useDndList, useDropZone } from './context.ts'
import { CONTAINER } from './zones.ts'

export type DndListContainerProps = Styled<ComponentPropsWithRef<'div'>> & {
  /** Unique within the root. */
  containerId: string
  /** Without it nothing can be dropped on the list itself. */
  groupId?: string
  /** In the order in which they are shown. */
  items: readonly unknown[]
  /** The look of the line that shows where an item lands. */
  lineStyle?: Style
  /** For lists of many hundreds of items: draws those in view. */
  long?: boolean
}

export function DndListContainer({
  containerId,
  groupId,
  items,
  lineStyle,
  long = false,
  style,
  ref,
  children,
  ...others
}: DndListContainerProps) {
  const { register, getItemId } = useDndList()
  // What `register` returns undoes the registration before the next one and on unmount. A new
  // `items` array on every render would repeat this each time.
  useEffect(() => register({ containerId, groupId, items }), [register, containerId, groupId, items])

  // Were two items to share an id, the later index would win.
  const positions = useMemo(() => new Map(items.map((item, index) => [getItemId(item), index])), [items, getItemId])
  const depth = use(DepthContext)
  // The zone reads the depth outside this list: at depth 0 it gets priority 0 and the zones of its
  // items 1, so those win over it.
  const { ref: zoneRef, isDropTarget } = useDropZone({
    id: `dnd-list-container:${containerId}`,
    data: { type: CONTAINER, containerId, groupId },
  })
  const operation = useDragOperation()
  // An empty list has no insertion lines, so its own area has to be large enough to hit.
  const needsRoom = items.length === 0 && Boolean(operation.source)
  // State rather than a ref, so that `ListRows` is drawn again when the element exists.
  const [list, setList] = useState<HTMLElement | null>(null)

  return useRender({
    ref: [ref ?? null, zoneRef, setList],
    props: {
      ...others,
      ...stylex.props(needsRoom && styles.room, isDropTarget && styles.target, style),
      children: (
        <ContainerContext value={{ containerId, groupId, items, positions, lineStyle }}>
          <ContainerIdContext value={containerId}>
            <DepthContext value={depth + 1}>
              <ListRows long={long} list={list}>
                {children}
              </ListRows>
            </DepthContext>
          </ContainerIdContext>
        </ContainerContext>
      ),
    },
  })
}

const styles = stylex.create({
  room: { minHeight: sizes.controlLg },
  target: { borderRadius: radii.md, backgroundColor: colors.bgHover },
})
