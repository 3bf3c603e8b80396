import { memo, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { startOfDay } from 'date-fns'
import { Badge } from '~/ui/badge/Badge.tsx'
import { formatDate } from '~/ui/format/format.ts'
import type { Style } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors } from '~/ui/tokens.stylex'
import { timelineLayers, timelineSizes } from './timeline.stylex'
import { useTimeline, useTimelineState } from './timelineContext.ts'
import { cardColumnStyles } from './timelineLayout.ts'
import { dayAt, DAY_WIDTH, labelledDays, xOfDay, type TimelineDays } from './timelineScale.ts'

/** Months and Sundays, at the top of what is visible. Only these days have elements of their own. */
export const TimelineHeader = () => {
  const { days } = useTimeline()
  return (
    <div {...stylex.props(styles.header)}>
      <DayLabels days={days} />
      <Markers inHeader />
      <div {...stylex.props(cardColumnStyles.width, cardColumnStyles.sticky, styles.corner)} />
    </div>
  )
}

const DayLabels = memo(function DayLabels({ days }: { days: TimelineDays }) {
  const { i18n } = useLingui()
  const { months, sundays } = labelledDays(days)
  return (
    <>
      {months.map((month) => (
        <Text
          key={month.getTime()}
          variant="caption"
          color="textSecondary"
          style={[styles.label, styles.month, styles.at(xOfDay(days, month))]}
        >
          {/* Together they would be worded otherwise than a month alone in some languages. */}
          {formatDate(i18n, month, { month: 'short' })} {month.getMonth() === 0 && month.getFullYear()}
        </Text>
      ))}
      {sundays.map((sunday) => (
        <Text
          key={sunday.getTime()}
          variant="caption"
          color="textTertiary"
          style={[styles.label, styles.sunday, styles.at(xOfDay(days, sunday))]}
        >
          {sunday.getDate()}
        </Text>
      ))}
    </>
  )
})

/** What stands behind the rows: where each month begins, today, and the day under the pointer. */
export const TimelineLines = () => {
  const { days } = useTimeline()
  return (
    <>
      <MonthLines days={days} />
      <Markers />
    </>
  )
}

const MonthLines = memo(({ days }: { days: TimelineDays }) =>
  labelledDays(days).months.map((month) => (
    <div key={month.getTime()} {...stylex.props(styles.line, styles.monthLine, styles.at(xOfDay(days, month)))} />
  )),
)

/** They are drawn in two parts, since the header covers what stands behind the rows. */
const Markers = ({ inHeader = false }: { inHeader?: boolean }) => (
  <>
    <TodayMarker inHeader={inHeader} />
    <HoverMarker inHeader={inHeader} />
  </>
)

function TodayMarker({ inHeader }: { inHeader: boolean }) {
  const { days, now } = useTimeline()
  const today = startOfDay(now)
  const x = xOfDay(days, today)
  if (x < 0 || x > (days.count - 1) * DAY_WIDTH) return null
  return (
    <Marker x={x} line={styles.today}>
      {inHeader && (
        <Badge variant="brand" appearance="solid" size="sm">
          <MarkedDay day={today} />
        </Badge>
      )}
    </Marker>
  )
}

function HoverMarker({ inHeader }: { inHeader: boolean }) {
  const { days } = useTimeline()
  const x = useTimelineState(({ hoverX }) => hoverX)
  if (x === null) return null
  return (
    <Marker x={x} line={styles.hover}>
      {inHeader && (
        <Badge appearance="outline" size="sm">
          <MarkedDay day={dayAt(days, Math.floor(x / DAY_WIDTH))} />
        </Badge>
      )}
    </Marker>
  )
}

function MarkedDay({ day }: { day: Date }) {
  const { i18n } = useLingui()
  return formatDate(i18n, day, { month: 'short', day: 'numeric' })
}

const Marker = ({ x, line, children }: { x: number; line: Style; children: ReactNode }) => (
  <div {...stylex.props(styles.line, line, styles.at(x))}>
    {children && <div {...stylex.props(styles.badge)}>{children}</div>}
  </div>
)

const styles = stylex.create({
  header: {
    position: 'sticky',
    top: 0,
    zIndex: timelineLayers.header,
    flexShrink: 0,
    height: timelineSizes.headerHeight,
    backgroundColor: colors.bgBase,
  },
  // Under it would stand the days that the cards cover.
  corner: { height: '100%' },
  label: { position: 'absolute', whiteSpace: 'nowrap', pointerEvents: 'none', userSelect: 'none' },
  month: { top: 0, textTransform: 'uppercase' },
  sunday: { top: 20 },
  at: (left: number) => ({ left }),
  line: { position: 'absolute', top: 0, bottom: 0, width: 1, pointerEvents: 'none' },
  monthLine: {
    width: 0,
    borderLeftWidth: 1,
    borderLeftStyle: 'dashed',
    borderLeftColor: colors.borderSubtle,
  },
  today: { backgroundColor: colors.brand },
  hover: { backgroundColor: colors.borderStrong },
  badge: { position: 'absolute', top: 16, left: 0, transform: 'translateX(-50%)', userSelect: 'none' },
})
