/*
 * Holds the look of the calendar in two sizes, together with the context that hands the chosen
 * size down. The styles are static, and whatever depends on the size stands in small tables keyed
 * by `md` and `lg`. For the parts around the days, styles and sizes are merged into plain class
 * names once, when the module loads. Cells and day buttons are exported as styles instead, so that
 * whoever draws a day can still combine them with its state.
 */
import { createContext } from 'react'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Style } from '../scales.ts'
import { colors, motion, radii, sizes, spacing } from '../tokens.stylex'

export type CalendarSize = 'md' | 'lg'
/**
 * Without a provider above it, a calendar part reads `md`.
 */
export const SizeContext = createContext<CalendarSize>('md')

/**
 * `nav` lies across the top of the months without taking up room. It lets the pointer through to
 * what is beneath, so `navButton` has to turn pointer events on again or it couldn't be clicked.
 */
export const calendarStyles = stylex.create({
  container: {
    width: 'fit-content',
    maxWidth: '100%',
    padding: spacing.sm,
    borderRadius: radii.lg,
    backgroundColor: colors.bgElevated,
    color: colors.textPrimary,
    userSelect: 'none',
  },
  months: { position: 'relative', display: 'flex', flexWrap: 'wrap', justifyContent: 'center', gap: spacing.lg },
  month: { display: 'flex', flexDirection: 'column' },
  nav: {
    position: 'absolute',
    top: 0,
    insetInline: 0,
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'space-between',
    pointerEvents: 'none',
  },
  navButton: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    width: sizes.controlXs,
    height: sizes.controlXs,
    borderWidth: 0,
    borderRadius: radii.md,
    pointerEvents: 'auto',
    backgroundColor: { default: 'transparent', ':hover': colors.bgHover },
    color: { default: colors.textTertiary, ':hover': colors.textPrimary },
    cursor: 'pointer',
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    transitionProperty: 'background-color, color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  caption: { display: 'flex', alignItems: 'center', justifyContent: 'center' },
  grid: { borderCollapse: 'collapse', borderSpacing: 0 },
  weekday: { padding: 0, color: colors.textTertiary, fontWeight: 'normal', textAlign: 'center' },
})

/**
 * Shared by `nav` and the month's caption: the equal height puts the arrows level with the month's
 * name.
 */
const captionSizes = stylex.create({ md: { height: 28 }, lg: { height: 32 } })
/**
 * The widths equal those in `cellSizes`, so that the names of the weekdays stand over their
 * columns. Change both together.
 */
const weekdaySizes = stylex.create({ md: { width: 32, height: 24 }, lg: { width: 40, height: 28 } })
export const cellSizes = stylex.create({ md: { width: 32, height: 28 }, lg: { width: 40, height: 36 } })
/**
 * No larger than the cell in either direction: 26 by 26 in a cell of 32 by 28, and 36 by 36 in one
 * of 40 by 36.
 */
export const buttonSizes = stylex.create({ md: { width: 26, height: 26 }, lg: { width: 36, height: 36 } })

/**
 * A range is coloured on the cells, not on the buttons, which are narrower and would leave gaps in
 * the band. Start and end are logical sides, so the round ends swap in right-to-left text.
 */
export const cellStyles = stylex.create({
  cell: { padding: 0, textAlign: 'center' },
  inRange: { backgroundColor: colors.bgActive },
  rangeStart: { borderStartStartRadius: radii.full, borderEndStartRadius: radii.full },
  rangeEnd: { borderStartEndRadius: radii.full, borderEndEndRadius: radii.full },
})

/** In the order in which they apply. */
export const dayStyles = stylex.create({
  base: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    marginInline: 'auto',
    padding: 0,
    borderWidth: 0,
    borderRadius: radii.full,
    backgroundColor: { default: 'transparent', ':hover': { default: colors.bgHover, ':disabled': 'transparent' } },
    color: colors.textPrimary,
    cursor: 'pointer',
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    outlineOffset: 1,
  },
  today: { backgroundColor: colors.bgActive, color: colors.textPrimary },
  selected: {
    backgroundColor: { default: colors.brand, ':hover': colors.brandHover },
    color: colors.brandForeground,
  },
  rangeMiddle: { backgroundColor: 'transparent', color: colors.textPrimary },
  outside: { color: colors.textQuaternary },
  disabled: { color: colors.textDisabled, cursor: 'not-allowed' },
})

/**
 * Where two styles set the same property, the later one wins. Only the class name is kept, which
 * is enough for static styles; a dynamic one would need the inline style from `stylex.props` too.
 */
const classesOf = (...styles: Style[]) => stylex.props(...styles).className

/**
 * The keys are the names that react-day-picker gives to its parts, so they can't be renamed
 * freely.
 */
const classes = (size: CalendarSize) => ({
  months: classesOf(calendarStyles.months),
  month: classesOf(calendarStyles.month),
  nav: classesOf(calendarStyles.nav, captionSizes[size]),
  button_previous: classesOf(calendarStyles.navButton),
  button_next: classesOf(calendarStyles.navButton),
  month_caption: classesOf(calendarStyles.caption, captionSizes[size]),
  caption_label: classesOf(typographyStyles[size === 'md' ? 'label2' : 'label1']),
  month_grid: classesOf(calendarStyles.grid),
  weekday: classesOf(typographyStyles.caption, calendarStyles.weekday, weekdaySizes[size]),
})

export const calendarClasses: Record<CalendarSize, ReturnType<typeof classes>> = {
  md: classes('md'),
  lg: classes('lg'),
}
