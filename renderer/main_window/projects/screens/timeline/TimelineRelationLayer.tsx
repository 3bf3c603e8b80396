/*
 * Draws relations as curves over the rows and lets the user add one between two bar ends. Each
 * item's index in `items` is its row, so that order must match the rows on screen. A press on an
 * anchor button goes to the drawing hook, which comes back through `findEnd` and `connect`; the
 * same check guards both and also disables buttons. The layer lets the pointer through until a
 * line is pending, then catches it so that a click on free space can drop the line.
 */
import { useMemo, useRef, useState, type MouseEvent, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { moveAmongItems } from '~/ui/focus/moveAmongItems.ts'
import { PendingCurve, RelationCurve } from './RelationCurves.tsx'
import { RelationAnchorButton } from './RelationAnchorButton.tsx'
import {
  isNearButton,
  relationAnchor,
  RELATION_SIDES,
  type Point,
  type RelationCandidate,
  type RelationSide,
  type TimelineRelation,
} from './relationGeometry.ts'
import { timelineLayers } from './timeline.stylex'
import { useTimeline, useTimelineState } from './timelineContext.ts'
import { resolveItemRange, type TimelineItem } from './timelineScale.ts'
import type { RelationLayerArguments } from './TimelineView.tsx'
import { useRelationDrawing, type RelationEnd } from './useRelationDrawing.ts'

export interface TimelineRelationLayerProps<
  Item extends TimelineItem,
  Relation extends TimelineRelation,
> extends RelationLayerArguments<Item> {
  relations: readonly Relation[]
  /**
   * Counts as true when left out. It is asked during render for both ends of each item, so it
   * should be cheap and free of side effects.
   */
  canStartRelation?: (item: Item, side: RelationSide) => boolean
  /**
   * Never asked about an item and itself, which is refused beforehand. While a line is pending it
   * runs during render too, to enable or disable the buttons.
   */
  canCreateRelation?: (candidate: RelationCandidate<Item>) => boolean
  /** Without it nothing can be drawn. The new relation shows once it is among `relations`. */
  onCreateRelation?: (candidate: RelationCandidate<Item>) => void
  /** Opened by a click on the relation's line. */
  renderRelationDialog?: (dialog: {
    relation: Relation
    open: boolean
    onOpenChange: (open: boolean) => void
  }) => ReactNode
}

const toCandidate = <Item extends TimelineItem>(from: RelationEnd<Item>, to: RelationEnd<Item>) => ({
  sourceItem: from.item,
  sourceSide: from.side,
  targetItem: to.item,
  targetSide: to.side,
})

/** Lines between the bars of a timeline, and what the user draws to add one. */
export function TimelineRelationLayer<Item extends TimelineItem, Relation extends TimelineRelation>(
  props: TimelineRelationLayerProps<Item, Relation>,
) {
  const { items, activeItemId, width, height, relations } = props
  const { canStartRelation, canCreateRelation, onCreateRelation, renderRelationDialog } = props
  const { days, now } = useTimeline()
  const barIsDragged = useTimelineState(({ drag }) => drag !== null)
  const layer = useRef<HTMLDivElement>(null)
  // Whether the last press began on the layer itself. A drag from a button that is released over
  // free space also ends in a click on the layer, and without this that click would drop the line.
  const pressedOutside = useRef(false)
  // Finds both ends of a relation by id, with the row that gives their height.
  const placed = useMemo(() => new Map(items.map((item, row) => [item.id, { item, row }])), [items])

  const isAllowed = (from: RelationEnd<Item>, to: RelationEnd<Item>) =>
    from.item.id !== to.item.id && (canCreateRelation?.(toCandidate(from, to)) ?? true)

  // Turns window coordinates into those of the layer, held within its edges. With the layer's left
  // edge at 300, a pointer at 250 gives -50 and so 0. The rectangle moves with scrolling, so no
  // scroll offset is added. The layer must be mounted.
  function toLayer({ x, y }: Point): Point {
    const { left, top } = layer.current!.getBoundingClientRect()
    return { x: Math.min(Math.max(x - left, 0), width), y: Math.min(Math.max(y - top, 0), height) }
  }

  const drawing = useRelationDrawing<Item>({
    items,
    // Returns the first allowed end whose button is within reach of the pointer, going down the
    // rows with start before end. A refused end is passed over, so the line doesn't snap to it.
    findEnd(pointer, from) {
      const point = toLayer(pointer)
      const ends = items.flatMap((item, row) => RELATION_SIDES.map((side) => ({ item, row, side })))
      return ends.find(({ item, row, side }) => {
        const anchor = relationAnchor(days, resolveItemRange(item.startDate, item.endDate, now), row, side)
        return isNearButton(anchor, point) && isAllowed(from, { item, side })
      })
    },
    // Checks the pair again, so a refused one never reaches `onCreateRelation`, whichever way it
    // came here.
    connect(from, to) {
      if (!isAllowed(from, to)) return false
      onCreateRelation?.(toCandidate(from, to))
      return true
    },
  })
  const { pending, press, drop, isHeld } = drawing

  // Closing sets an id to false but keeps it. A dialog is thus first rendered when its line is
  // opened, and then stays rendered with `open` false, which leaves it time to close.
  const [openDialogs, setOpenDialogs] = useState<Record<string, boolean>>({})
  const setOpen = (id: string, open: boolean) => setOpenDialogs((known) => ({ ...known, [id]: open }))

  // Stands after the hooks, since React needs them called in the same order on each render.
  if (days.count === 0) return null
  return (
    <div
      role="presentation"
      ref={layer}
      onPointerDown={({ target, currentTarget }) => void (pressedOutside.current = target === currentTarget)}
      onClick={({ target, currentTarget }: MouseEvent) => {
        if (pressedOutside.current && target === currentTarget) drop()
      }}
      {...stylex.props(styles.layer, styles.size(width, height), pending && styles.drawing)}
    >
      {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- for the keys pressed in its lines */}
      <svg role="list" onKeyDown={moveAmongItems} width={width} height={height} {...stylex.props(styles.curves)}>
        {relations.map((relation) => {
          const source = placed.get(relation.sourceItemId)
          const target = placed.get(relation.targetItemId)
          // An end may belong to an item that is not among `items`, such as one not loaded yet.
          // The line is then left out.
          if (!source || !target) return null
          // A line can't be opened while another is being drawn, so a click meant for the drawing
          // opens no dialog.
          const onOpen = renderRelationDialog && !pending ? () => setOpen(relation.id, true) : undefined
          return <RelationCurve key={relation.id} {...{ relation, source, target, onOpen }} />
        })}
        {pending && (
          <PendingCurve
            from={placed.get(pending.item.id) ?? { item: pending.item, row: 0 }}
            side={pending.side}
            locate={({ clientX, clientY, target }) =>
              isHeld() || layer.current?.contains(target as Node) ? toLayer({ x: clientX, y: clientY }) : null
            }
          />
        )}
      </svg>
      {onCreateRelation &&
        items.flatMap((item, row) =>
          RELATION_SIDES.map((side) => (
            <RelationAnchorButton
              key={`${item.id} ${side}`}
              {...{ item, row, side }}
              visible={!barIsDragged && (pending !== null || item.id === activeItemId)}
              enabled={
                (canStartRelation?.(item, side) ?? true) && (pending === null || isAllowed(pending, { item, side }))
              }
              onPress={press}
            />
          )),
        )}
      {relations.map((relation) =>
        relation.id in openDialogs
          ? renderRelationDialog?.({
              relation,
              open: openDialogs[relation.id]!,
              onOpenChange: (open) => setOpen(relation.id, open),
            })
          : null,
      )}
    </div>
  )
}

const styles = stylex.create({
  layer: { position: 'absolute', top: 0, left: 0, zIndex: timelineLayers.relations, pointerEvents: 'none' },
  size: (width: number, height: number) => ({ width, height }),
  drawing: { pointerEvents: 'auto' },
  curves: { position: 'absolute', top: 0, left: 0, display: 'block', pointerEvents: 'none' },
})
