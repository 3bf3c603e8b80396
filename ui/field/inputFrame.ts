import type { MouseEvent } from 'react'
import * as stylex from '@stylexjs/stylex'
import { colors, motion, shadows } from '../tokens.stylex'

const disabled = ':has(input:disabled)'
/** What can't be written to, disabled fields among them. */
const readOnly = ':has(input:read-only)'
const invalid = ':has(input[data-invalid])'

/** The box around a text control and what stands beside its text. It takes its states from the input inside it. */
export const inputFrameStyles = stylex.create({
  base: {
    display: 'flex',
    boxSizing: 'border-box',
    width: '100%',
    minWidth: 0,
    overflow: 'hidden',
    borderWidth: 1,
    borderStyle: 'solid',
    color: colors.textPrimary,
    cursor: { default: 'text', [disabled]: 'not-allowed' },
    opacity: { default: 1, [disabled]: 0.7 },
    transitionProperty: 'background-color, border-color, box-shadow',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
  outline: {
    '--frame-border': { default: colors.border, ':hover': { default: colors.borderStrong, [readOnly]: colors.border } },
    backgroundColor: { default: colors.bgBase, [readOnly]: colors.bgMuted },
    borderColor: {
      default: 'var(--frame-border)',
      ':focus-within': colors.brand,
      [disabled]: colors.border,
      [invalid]: { default: colors.danger, [disabled]: colors.border },
    },
    boxShadow: {
      default: shadows.shadowXs,
      ':focus-within': { default: shadows.shadowFocus, [invalid]: shadows.shadowFocusDanger },
    },
  },
  filled: {
    '--frame-fill': { default: colors.bgMuted, ':hover': colors.bgHover },
    backgroundColor: { default: 'var(--frame-fill)', [disabled]: colors.bgSubtle },
    borderColor: { default: 'transparent', [invalid]: colors.danger },
    boxShadow: {
      default: 'none',
      ':focus-within': { default: shadows.shadowFocus, [invalid]: shadows.shadowFocusDanger },
    },
  },
  ghost: {
    '--frame-fill': { default: 'transparent', ':hover': colors.bgHover },
    backgroundColor: { default: 'var(--frame-fill)', ':focus-within': colors.bgSubtle, [disabled]: 'transparent' },
    borderColor: { default: 'transparent', [invalid]: colors.danger },
    boxShadow: {
      default: 'none',
      ':focus-within': { default: shadows.shadowFocus, [invalid]: shadows.shadowFocusDanger },
    },
    color: colors.textSecondary,
  },
  /** The text control itself, of which the frame draws all but the text. */
  input: {
    flexGrow: 1,
    minWidth: 0,
    padding: 0,
    borderWidth: 0,
    outline: 'none',
    backgroundColor: 'transparent',
    fontFamily: 'inherit',
    fontSize: 'inherit',
    lineHeight: 'inherit',
    letterSpacing: 'inherit',
    color: { default: 'inherit', ':disabled': colors.textDisabled },
    cursor: { default: 'text', ':disabled': 'not-allowed' },
    '::placeholder': { color: colors.textPlaceholder },
  },
})

/** A press beside the text, on an icon or in the padding, is meant for the field and leaves its focus alone. */
export function focusFromFrame(event: MouseEvent<HTMLElement>, input: HTMLInputElement | null) {
  if (event.target instanceof Element && event.target.closest('input, button, a')) return
  event.preventDefault()
  input?.focus()
}
