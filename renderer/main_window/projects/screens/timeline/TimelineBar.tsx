/*
 * Draws the bar of an item as a body between two caps, and begins a drag of any of the three by
 * pointer or key. On a press it hands the store the item, the part, the range and the callback; it
 * follows no movement itself, but draws whatever range useShownRange gives. While the store names
 * this item as dragged, a hint shows the date concerned.
 */
import { useState, type KeyboardEvent, type PointerEvent } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Badge } from '~/ui/badge/Badge.tsx'
import { formatShortDate } from '~/ui/format/date.ts'
import { formatDate } from '~/ui/format/format.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, motion, radii } from '~/ui/tokens.stylex'
import { timelineLayers, timelineSizes } from './timeline.stylex'
import { useShownRange, useTimeline, useTimelineState } from './timelineContext.ts'
import type { TimelineChange, TimelineChangeKind } from './timelineDrag.ts'
import { placeOfRange, type TimelineItem, type TimelineRange } from './timelineScale.ts'

export interface TimelineBarProps<Item extends TimelineItem> {
  item: Item
  canUpdate?: boolean
  /** Something about its dates is wrong. */
  invalid?: boolean
  /** The user has dragged the bar, or one of its ends, by whole days. */
  onChange?: (change: TimelineChange<Item>) => void
}

/**
 * From left to right, as the flex row lays them out, which is also the order in which Tab reaches
 * them.
 */
const PARTS: readonly TimelineChangeKind[] = ['resize-start', 'move', 'resize-end']

/** The bar of an item, in the row that a `TimelineView` gives it. */
export function TimelineBar<Item extends TimelineItem>({
  item,
  canUpdate = false,
  invalid = false,
  onChange,
}: TimelineBarProps<Item>) {
  const { t, i18n } = useLingui()
  const { title } = item
  const { days, store } = useTimeline()
  const range = useShownRange(item)
  // Without days there is nothing to place the bar on. The return has to stay below the hooks,
  // which React needs in the same order at every render.
  if (days.count === 0) return null

  // The handlers are attached only when this holds, which is what makes their onChange! assertions
  // true.
  const draggable = canUpdate && onChange !== undefined
  // A missing date is joined as nothing, and trim takes away the space left behind, so the name is
  // the label alone.
  const nameOf = (label: string, date: Date | null) => [label, date && formatShortDate(i18n, date)].join(' ').trim()
  const names = {
    'resize-start': nameOf(t`Start date`, item.startDate),
    move: t`Move ${title}`,
    'resize-end': nameOf(t`End date`, item.endDate),
  }
  // Spread onto a part only if the bar is draggable; otherwise the parts have no role, name or
  // place in the tab order.
  const handlesOf = (kind: TimelineChangeKind) => ({
    role: 'button',
    tabIndex: 0,
    'aria-label': names[kind],
    'aria-description': t`Press Space to pick up, the arrow keys to move, Space to drop, and Escape to put back.`,
    onPointerDown: (event: PointerEvent) => {
      // Presses of other buttons are left alone and go on to the elements above.
      if (event.button !== 0) return
      event.preventDefault()
      // Handlers above the bar don't hear of a press that begins a drag.
      event.stopPropagation()
      // The pointer keeps its look wherever it is dragged to.
      event.currentTarget.setPointerCapture(event.pointerId)
      // Tells the store where the pointer went down; a drag begun by key has no clientX.
      store.dragBar({ item, kind, range, clientX: event.clientX, onChange: onChange! })
    },
    onKeyDown: (event: KeyboardEvent) => {
      // A held key repeats, and each repeat would call dragBar again. The arrow keys and Escape
      // aren't handled here.
      if (event.repeat || (event.key !== ' ' && event.key !== 'Enter')) return
      // Space would scroll the page otherwise.
      event.preventDefault()
      store.dragBar({ item, kind, range, onChange: onChange! })
    },
  })
  const { left, width } = placeOfRange(days, range)
  return (
    <div {...stylex.props(styles.bar, styles.place(left, width), invalid && styles.invalid)}>
      <Text variant="label3" color="textSecondary" style={styles.title}>
        {title}
      </Text>
      {PARTS.map((kind) => (
        <div
          key={kind}
          data-part={kind}
          {...(draggable && handlesOf(kind))}
          {...stylex.props(
            styles.part,
            kind === 'move' ? styles.body : styles.cap,
            kind === 'resize-start' && (item.startDate ? styles.start : styles.openStart),
            kind === 'resize-end' && (item.endDate ? styles.end : styles.openEnd),
            draggable && (kind === 'move' ? styles.movable : styles.resizable),
          )}
        />
      ))}
      {draggable && <DragHint itemId={item.id} range={range} />}
    </div>
  )
}

/** The date that is being dragged. It fades away with the last one. */
function DragHint({ itemId, range }: { itemId: string; range: TimelineRange }) {
  const { i18n } = useLingui()
  // Null while another item is dragged, or none, so only the hint of the dragged bar shows.
  const kind = useTimelineState(({ drag }) => (drag?.itemId === itemId ? drag.kind : null))
  // Outlives the drag, so that the text and the side of the hint stay as they were while it fades
  // out.
  const [last, setLast] = useState<{ kind: TimelineChangeKind; time: number }>()
  // Moving the whole bar shows its start, as resizing the start does; only the right cap shows the
  // end.
  const time = (kind === 'resize-end' ? range.endDate : range.startDate).getTime()
  // Set while rendering, so React renders again at once and no outdated date is painted. The
  // comparison ends the loop, and works on milliseconds because two Date objects for the same
  // moment aren't equal.
  if (kind && (last?.kind !== kind || last.time !== time)) setLast({ kind, time })
  // Nothing is rendered before the first drag of this bar.
  if (!last) return null
  const date = formatDate(i18n, last.time, { weekday: 'short', month: 'short', day: 'numeric', year: 'numeric' })
  return (
    <Badge
      aria-live="polite"
      appearance="outline"
      style={[
        styles.hint,
        last.kind === 'resize-end' ? styles.hintAtEnd : styles.hintAtStart,
        kind && styles.shownHint,
      ]}
    >
      {date}
    </Badge>
  )
}

/**
 * Both variables are set on the bar and inherited by its parts, so hovering anywhere on it, or an
 * invalid date, recolours caps and body together.
 */
const BAR_COLOR = 'var(--bar-color)'
const BAR_FILL = 'var(--bar-fill)'

const styles = stylex.create({
  bar: {
    position: 'absolute',
    top: 0,
    zIndex: timelineLayers.bars,
    display: 'flex',
    alignItems: 'center',
    height: timelineSizes.rowHeight,
    '--bar-color': { default: colors.textTertiary, ':hover': colors.textSecondary },
    '--bar-fill': colors.bgMuted,
  },
  // A function because the numbers are known only at run time.
  place: (left: number, width: number) => ({ left, width }),
  invalid: { '--bar-color': colors.danger, '--bar-fill': colors.dangerSubtle },
  title: { position: 'absolute', top: 0, left: 0, whiteSpace: 'nowrap', pointerEvents: 'none', userSelect: 'none' },
  part: {
    boxSizing: 'border-box',
    height: '40%',
    borderWidth: 0,
    borderStyle: 'solid',
    borderColor: BAR_COLOR,
    backgroundColor: BAR_FILL,
    outline: { default: 'none', ':focus-visible': `2px solid ${colors.focusRing}` },
    outlineOffset: 1,
    // Beside the cards, which cover what scrolls under them, with the cap before the body.
    scrollMarginInlineStart: `calc(${timelineSizes.wideCardColumn} + 16px)`,
    transitionProperty: 'background-color, border-color, color',
    transitionDuration: motion.durationFast,
  },
  // A bar of one day has no room for two whole caps, and can be moved all the same.
  body: { flexGrow: 1, minWidth: 4, borderBlockWidth: 1 },
  cap: { flexShrink: 1, width: 12, borderBlockWidth: 1 },
  start: { borderLeftWidth: 1, borderTopLeftRadius: radii.md, borderBottomLeftRadius: radii.md },
  end: { borderRightWidth: 1, borderTopRightRadius: radii.md, borderBottomRightRadius: radii.md },
  openStart: {
    borderBlockWidth: 0,
    backgroundColor: 'transparent',
    backgroundImage: `linear-gradient(to left, ${BAR_FILL}, transparent)`,
  },
  openEnd: {
    borderBlockWidth: 0,
    backgroundColor: 'transparent',
    backgroundImage: `linear-gradient(to right, ${BAR_FILL}, transparent)`,
  },
  resizable: { cursor: 'ew-resize', touchAction: 'none', userSelect: 'none' },
  movable: { cursor: { default: 'grab', ':active': 'grabbing' }, touchAction: 'none', userSelect: 'none' },
  hint: {
    position: 'absolute',
    top: 'var(--bar-hint-top, -4px)',
    opacity: 0,
    pointerEvents: 'none',
    transitionProperty: 'opacity',
    transitionDuration: motion.durationFast,
  },
  hintAtStart: { left: 0 },
  hintAtEnd: { right: 0 },
  shownHint: { opacity: 1 },
})
