import { useEffect, useImperativeHandle, useRef, type ComponentPropsWithRef, type KeyboardEvent } from 'react'
import { mergeProps } from '@base-ui/react/merge-props'
import { MagnifyingGlassIcon } from '@phosphor-icons/react/MagnifyingGlass'
import * as stylex from '@stylexjs/stylex'
import { inputFrameStyles } from '../field/inputFrame.ts'
import { selectOnEntry } from '../focus/selectOnEntry.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { colors, spacing } from '../tokens.stylex'
import { searchStyles } from './searchStyles.ts'

export type PopupSearchProps = Styled<ComponentPropsWithRef<'input'>> & {
  onValueChange?: (text: string) => void
}

/** What the list around the search acts on: moving the highlight, choosing, closing, leaving. */
const LIST_KEYS = ['ArrowDown', 'ArrowUp', 'Enter', 'Escape', 'Tab']

/** Above its button a popup that shrank with its list would move the search away from under the user. */
function keepInPlace(search: HTMLElement): void {
  const popup = search.closest<HTMLElement>('[data-side=top]')
  if (popup) popup.style.minHeight ||= `min(${popup.offsetHeight}px, var(--available-height))`
}

/** The search field at the top of a popup's list. */
export function PopupSearch({
  autoFocus = true,
  onChange,
  onValueChange,
  onKeyDown,
  style,
  ref,
  ...others
}: PopupSearchProps) {
  const input = useRef<HTMLInputElement>(null)
  useImperativeHandle(ref, () => input.current!)

  useEffect(() => {
    if (!autoFocus) return
    // The popup first puts the focus where it thinks best.
    const frame = requestAnimationFrame(() => input.current?.focus({ preventScroll: true }))
    return () => cancelAnimationFrame(frame)
  }, [autoFocus])

  const handleKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    // An input method takes its keys for itself: Enter ends a word here and mustn't choose an item as well.
    if (event.nativeEvent.isComposing) return event.stopPropagation()
    onKeyDown?.(event)
    if (!event.defaultPrevented && !LIST_KEYS.includes(event.key)) event.stopPropagation()
  }

  return (
    <div {...stylex.props(typographyStyles.body2, searchStyles.row, styles.row, style)}>
      <MagnifyingGlassIcon aria-hidden {...stylex.props(iconSizeStyles.md, searchStyles.glyph)} />
      <input
        type="text"
        autoComplete="off"
        // What was looked for last still stands there.
        {...mergeProps<'input'>(selectOnEntry, others)}
        ref={input}
        onChange={(event) => {
          keepInPlace(event.currentTarget)
          onChange?.(event)
          onValueChange?.(event.currentTarget.value)
        }}
        onKeyDown={handleKeyDown}
        {...stylex.props(inputFrameStyles.input)}
      />
    </div>
  )
}

const styles = stylex.create({
  row: {
    position: 'sticky',
    // Covers the popup's own padding, through which items would show.
    top: `calc(-1 * ${spacing.xs})`,
    zIndex: 1,
    marginTop: `calc(-1 * ${spacing.xs})`,
    marginBottom: spacing.xs,
    backgroundColor: colors.bgElevated,
  },
})
