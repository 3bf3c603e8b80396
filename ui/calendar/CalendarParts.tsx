/*
 * Replaces three parts of the day picker: its arrows, its table cells and its day buttons. The
 * picker hands each its state as modifiers, which are turned into styles, while `SizeContext`
 * brings the size that the picker's props don't carry. The cell draws the band of a range and the
 * button inside it draws the day itself.
 */
import { use, useEffect, useRef } from 'react'
import { CaretLeftIcon } from '@phosphor-icons/react/CaretLeft'
import { CaretRightIcon } from '@phosphor-icons/react/CaretRight'
import * as stylex from '@stylexjs/stylex'
import type { ChevronProps, DayButtonProps, DayProps } from 'react-day-picker'
import { iconSizeStyles, typographyStyles } from '../scales.ts'
import { buttonSizes, cellSizes, cellStyles, dayStyles, SizeContext } from './look.ts'

export function Chevron({ orientation }: ChevronProps) {
  const Icon = orientation === 'right' ? CaretRightIcon : CaretLeftIcon
  return <Icon aria-hidden {...stylex.props(iconSizeStyles.md)} />
}

/**
 * `day` is taken out so that it doesn't end up as an attribute of the `td`.
 */
export function Day({ day: _day, modifiers, ...cell }: DayProps) {
  const size = use(SizeContext)
  // Disabled and hidden days get no band, even inside a range.
  const { range_start: start, range_end: end, range_middle: middle, disabled, hidden } = modifiers
  return (
    <td
      {...cell}
      {...stylex.props(
        cellStyles.cell,
        cellSizes[size],
        !disabled && !hidden && (start || end || middle) && cellStyles.inRange,
        start && cellStyles.rangeStart,
        end && cellStyles.rangeEnd,
      )}
    />
  )
}

const TYPE = {
  md: { plain: 'body2', today: 'label2' },
  lg: { plain: 'body1', today: 'label1' },
} as const

export function DayButton({ day, modifiers, ...button }: DayButtonProps) {
  const size = use(SizeContext)
  // The button needs its own ref, because the effect below has to focus the element.
  const element = useRef<HTMLButtonElement>(null)
  // These become styles in a fixed order, and in StyleX the later one wins: a selected day that is
  // also disabled takes the disabled look where the two clash.
  const { focused, today, selected, range_middle: middle, outside, disabled } = modifiers

  // Arrow keys move the focus by moving this mark.
  useEffect(() => {
    if (focused) element.current?.focus()
  }, [focused])

  return (
    <button
      {...button}
      ref={element}
      data-day={day.isoDate}
      {...stylex.props(
        typographyStyles[TYPE[size][today ? 'today' : 'plain']],
        dayStyles.base,
        buttonSizes[size],
        today && dayStyles.today,
        selected && dayStyles.selected,
        middle && dayStyles.rangeMiddle,
        outside && dayStyles.outside,
        disabled && dayStyles.disabled,
      )}
    />
  )
}
