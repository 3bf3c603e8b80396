/*
 * Shows a time as two or three small boxes in one frame and reports it as one text. What is typed
 * or stepped in a box becomes the new text of that part, which is put into the latest parts,
 * stored and then handed to `onValueChange` as a whole. A complete part passes the focus on, and
 * the blur this causes runs before the next render; handlers therefore read `latest()`, while
 * drawing uses `segments`.
 */
import {
  Fragment,
  useImperativeHandle,
  useRef,
  type ComponentPropsWithRef,
  type FocusEvent,
  type KeyboardEvent,
} from 'react'
import { msg } from '@lingui/core/macro'
import { ClockIcon } from '@phosphor-icons/react/Clock'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../button/Button.tsx'
import { CONTROL_TYPE, controlPaddingStyles, controlSizeStyles, type ControlSize } from '../field/controlSize.ts'
import { focusFromFrame, inputFrameStyles } from '../field/inputFrame.ts'
import { iconSizeStyles, typographyStyles, type Styled } from '../scales.ts'
import { colors, radii, spacing } from '../tokens.stylex'
import { useKitText } from '../useKitText.ts'
import { SegmentBox } from './SegmentBox.tsx'
import { joinTime, pad, SEGMENTS, step, typeInto, type Segments } from './segments.ts'
import { useSegments } from './useSegments.ts'

export type TimeInputProps = Omit<Styled<ComponentPropsWithRef<'input'>>, 'size' | 'value' | 'defaultValue'> & {
  /** A time such as 09:30. While somebody types, its parts may be empty or have one digit. */
  value?: string
  /**
   * Read for the first render only; a later change of it has no effect.
   */
  defaultValue?: string
  /**
   * Gets half-typed texts too, such as '1:', and '' once every part is empty.
   */
  onValueChange?: (value: string) => void
  withSeconds?: boolean
  size?: ControlSize
  invalid?: boolean
  clearable?: boolean
  clearLabel?: string
  /**
   * Runs after `onValueChange` has been given ''.
   */
  onClear?: () => void
}

/** Properties that aren't its own go to the box of the hours. */
export function TimeInput(props: TimeInputProps) {
  const kitText = useKitText()
  const {
    value = '',
    defaultValue = '',
    onValueChange,
    withSeconds = false,
    size = 'md',
    invalid = false,
    disabled = false,
    clearable = false,
    clearLabel = kitText(msg`Clear`),
    onClear,
    onBlur,
    style,
    ref,
    ...others
  } = props
  // Asks whether `value` was passed at all, because its default of '' would make a field without
  // one look controlled and empty.
  const { segments, latest, store } = useSegments('value' in props ? value : undefined, defaultValue, withSeconds)
  const boxes = useRef<(HTMLInputElement | null)[]>([])
  // Whoever holds the ref gets the box of the hours, which is there with and without seconds.
  useImperativeHandle(ref, () => boxes.current[0]!)

  // Stores first, so that whatever the callback sets off already finds the new parts in
  // `latest()`.
  const report = (next: Segments) => {
    store(next)
    onValueChange?.(joinTime(next))
  }
  // `with` copies the array, so the parts held in state aren't altered. Typing 7 stores '7' and
  // moves the focus; the blur then reads that '7' and makes it '07', where `segments` would still
  // give the text from before the key.
  const change = (index: number, text: string) => report(latest().with(index, text))

  const handleChange = (typed: string, index: number) => {
    const { text, complete } = typeInto(SEGMENTS[index]!, typed)
    change(index, text)
    // The last part has no box after it, so the focus stays there.
    if (complete) boxes.current[index + 1]?.focus()
  }

  const handleKeyDown = (event: KeyboardEvent<HTMLInputElement>, index: number) => {
    const box = event.currentTarget
    const direction = STEPS[event.key]
    if (direction) {
      event.preventDefault()
      change(index, step(SEGMENTS[index]!, latest()[index]!, direction))
      // Waits a frame, so that the stepped text is in the box before it is selected.
      requestAnimationFrame(() => box.select())
      return
    }
    // An offset of 0 finds the box itself, and one beyond either end finds nothing; neither moves
    // the focus.
    const neighbour = boxes.current[index + neighbourFor(event)]
    if (neighbour && neighbour !== box) {
      // Without this the key would go on to act in the box that has just got the focus: a
      // Backspace would delete there.
      event.preventDefault()
      neighbour.focus()
    } else if (event.key.length === 1 && !/\d/.test(event.key) && !event.ctrlKey && !event.metaKey) {
      // Drops letters, blanks and a colon in the last box. Named keys such as Tab are longer than
      // one character and pass, as do shortcuts with Ctrl or Cmd.
      event.preventDefault()
    }
  }

  const handleBlur = (event: FocusEvent<HTMLInputElement>, index: number) => {
    const text = latest()[index]!
    // Changing to another window blurs the box as well; the lone digit then stays, so that a
    // second one can still follow it.
    if (text.length === 1 && document.hasFocus()) change(index, pad(text))
    onBlur?.(event)
  }

  const clear = () => {
    report(segments.map(() => ''))
    onClear?.()
    // The pressed button disappears with the last text, and the focus would be lost with it.
    boxes.current[0]?.focus()
  }

  return (
    <div
      role="presentation"
      onMouseDown={(event) => focusFromFrame(event, boxes.current[0] ?? null)}
      {...stylex.props(
        typographyStyles[CONTROL_TYPE[size]],
        inputFrameStyles.base,
        inputFrameStyles.outline,
        controlSizeStyles[size],
        controlPaddingStyles[size],
        styles.frame,
        style,
      )}
    >
      <ClockIcon aria-hidden {...stylex.props(iconSizeStyles.md, styles.icon)} />
      {segments.map((text, index) => (
        <Fragment key={index}>
          {index > 0 && (
            <span aria-hidden {...stylex.props(styles.colon)}>
              :
            </span>
          )}
          <SegmentBox
            {...(index === 0 && others)}
            {...(invalid && { 'aria-invalid': true, 'data-invalid': '' })}
            ref={(box) => {
              boxes.current[index] = box
            }}
            index={index}
            value={text}
            disabled={disabled}
            onValueChange={handleChange}
            onSegmentBlur={handleBlur}
            onSegmentKeyDown={handleKeyDown}
          />
        </Fragment>
      ))}
      {clearable && !disabled && segments.some((text) => text !== '') && (
        <Button variant="ghost" size="xs" Icon={XIcon} aria-label={clearLabel} onClick={clear} style={styles.clear} />
      )}
    </div>
  )
}

const STEPS: Partial<Record<string, 1 | -1>> = { ArrowUp: 1, ArrowDown: -1 }

/** Where a key leads from a box: to the one before it, to the one after it, or nowhere. */
function neighbourFor({ key, currentTarget: box }: KeyboardEvent<HTMLInputElement>): 1 | 0 | -1 {
  // With text selected there is no caret, and the arrows keep their usual effect. In an empty box
  // the caret is at both ends, so either arrow leads on.
  const caret = box.selectionStart === box.selectionEnd ? box.selectionStart : null
  if (key === ':' || key === ';' || (key === 'ArrowRight' && caret === box.value.length)) return 1
  if ((key === 'Backspace' && box.value === '') || (key === 'ArrowLeft' && caret === 0)) return -1
  return 0
}

const styles = stylex.create({
  // Who can't change a time still reads it: only its ground and the pointer tell.
  frame: { display: 'inline-flex', alignItems: 'center', gap: spacing.half, width: 'fit-content', opacity: 1 },
  icon: { marginInlineEnd: spacing.xs, color: colors.textTertiary },
  colon: { color: colors.textTertiary },
  clear: { width: 20, height: 20, marginInlineStart: spacing.xs, borderRadius: radii.sm },
})
