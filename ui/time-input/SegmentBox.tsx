import type { ComponentPropsWithRef, FocusEvent, KeyboardEvent, MouseEvent } from 'react'
import { Input } from '@base-ui/react/input'
import { mergeProps } from '@base-ui/react/merge-props'
import * as stylex from '@stylexjs/stylex'
import { inputFrameStyles } from '../field/inputFrame.ts'
import { selectOnEntry } from '../focus/selectOnEntry.ts'
import type { Styled } from '../scales.ts'
import { SEGMENTS } from './segments.ts'

type SegmentBoxProps = Omit<Styled<ComponentPropsWithRef<'input'>>, 'style' | 'value'> & {
  index: number
  value: string
  onValueChange: (typed: string, index: number) => void
  onSegmentBlur: (event: FocusEvent<HTMLInputElement>, index: number) => void
  onSegmentKeyDown: (event: KeyboardEvent<HTMLInputElement>, index: number) => void
}

/** One part of a time, which can be typed and stepped. */
export function SegmentBox({
  index,
  value,
  onValueChange,
  onSegmentBlur,
  onSegmentKeyDown,
  ref,
  ...others
}: SegmentBoxProps) {
  const { name, placeholder, maximum } = SEGMENTS[index]!
  // A form knows the field by its first box.
  const Box = index === 0 ? Input : 'input'
  const props = mergeProps<'input'>(
    selectOnEntry,
    {
      type: 'text',
      inputMode: 'numeric',
      autoComplete: 'off',
      role: 'spinbutton',
      'aria-label': name,
      // The label of a field around it would win.
      'aria-labelledby': undefined,
      'aria-valuemin': 0,
      'aria-valuemax': maximum,
      'aria-valuenow': value === '' ? undefined : Number(value),
      'aria-valuetext': value || undefined,
      placeholder,
      onMouseDown: selectOnPress,
      onBlur: (event) => onSegmentBlur(event, index),
      onKeyDown: (event) => onSegmentKeyDown(event, index),
      onChange: (event) => onValueChange(event.currentTarget.value, index),
    },
    others,
  )
  return <Box {...props} ref={ref} value={value} {...stylex.props(inputFrameStyles.input, styles.segment)} />
}

/** A press would put the caret between the digits, while what is typed next should replace them. */
function selectOnPress(event: MouseEvent<HTMLInputElement>) {
  if (event.currentTarget === document.activeElement) return
  event.preventDefault()
  event.currentTarget.focus()
}

const styles = stylex.create({
  segment: {
    flexGrow: 0,
    color: 'inherit',
    width: '1.6em',
    height: '100%',
    fontVariantNumeric: 'tabular-nums',
    textAlign: 'center',
    // Or two capital letters would be cut.
    '::placeholder': { fontSize: '0.85em' },
  },
})
