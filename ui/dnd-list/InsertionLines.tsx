/*
 * Lays two drop zones over an item, one for each half, and shows a line at the edge where the
 * dragged item would land. The neighbours come from the container's index of positions, and each
 * zone carries their ids, so a drop is described by what it falls between rather than by an index.
 */
import { use } from 'react'
import * as stylex from '@stylexjs/stylex'
import { ContainerContext, useDndList, useDropZone, type ContainerContextValue } from './context.ts'
import { dndStyles } from './look.ts'
import { LINE } from './zones.ts'

/** The two halves of an item: a drop on the upper one goes before it, on the lower one after it. */
export function InsertionLines({ itemId }: { itemId: string }) {
  const { items, positions, ...container } = use(ContainerContext)!
  const position = positions.get(itemId) ?? -1
  // For B in A, B, C the position is 1: the upper half lies between A and B, the lower between B
  // and C. For A the index -1 gives undefined, meaning no neighbour.
  const [previous, item, next] = [position - 1, position, position + 1].map((index) => items[index])
  return (
    <>
      <InsertionLine edge="before" previous={previous} next={item} {...container} />
      <InsertionLine edge="after" previous={item} next={next} {...container} />
    </>
  )
}

type LineProps = Pick<ContainerContextValue, 'containerId' | 'groupId' | 'lineStyle'> & {
  edge: 'before' | 'after'
  previous: unknown
  next: unknown
}

function InsertionLine({ edge, previous, next, containerId, groupId, lineStyle }: LineProps) {
  const { getItemId, getItemGroupId } = useDndList()
  const previousItemId = previous === undefined ? null : getItemId(previous)
  const nextItemId = next === undefined ? null : getItemId(next)
  const groupOf = (item: unknown) => (item === undefined ? undefined : getItemGroupId?.(item))
  // The gap between A and B has two zones, the lower half of A and the upper half of B, so the id
  // needs the edge to tell them apart. Without a group for the whole list the next item's group
  // counts first; after the last item, the previous one's.
  const { ref, isDropTarget } = useDropZone({
    id: `dnd-list-line:${containerId}:${previousItemId ?? 'start'}:${nextItemId ?? 'end'}:${edge}`,
    data: {
      type: LINE,
      containerId,
      groupId: groupId ?? groupOf(next) ?? groupOf(previous),
      previousItemId,
      nextItemId,
      edge,
    },
  })
  // Only the current target bears the anchor name, so the line has one element to attach to.
  return (
    <div ref={ref} aria-hidden {...stylex.props(dndStyles.half, halfStyles[edge], isDropTarget && dndStyles.anchor)}>
      {isDropTarget && (
        <div popover="manual" ref={showAbove} {...stylex.props(dndStyles.edge, edgeStyles[edge])}>
          <div {...stylex.props(dndStyles.line, lineStyle)} />
        </div>
      )}
    </div>
  )
}

/** What is dragged hangs above the page, and would hide the line that shows where it lands. */
function showAbove(line: HTMLElement | null) {
  // React passes null on unmount. Defined outside the component, the function stays the same and
  // isn't called again on each render.
  line?.showPopover()
}

const halfStyles = stylex.create({ before: { top: 0 }, after: { bottom: 0 } })
const edgeStyles = stylex.create({ before: { top: 'anchor(top)' }, after: { top: 'anchor(bottom)' } })
