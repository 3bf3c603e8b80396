/*
 * Gives small choice controls their common layout, focus ring and disabled look, without size or
 * colours.
 */
import * as stylex from '@stylexjs/stylex'
import { motion, shadows } from '../tokens.stylex'

/**
 * Asks for an attribute, so it also works on elements that have no `:disabled` state.
 */
const disabled = ':is([data-disabled])'

/**
 * The transparent outline matters in forced colours: there the browser drops shadows but draws
 * outlines, so focus stays visible.
 */
export const choiceStyles = stylex.create({
  /** The small drawn controls that are switched on and off: checkboxes, radios and switches. */
  control: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    boxSizing: 'border-box',
    verticalAlign: 'middle',
    padding: 0,
    appearance: 'none',
    opacity: { default: 1, [disabled]: 0.55 },
    cursor: { default: 'pointer', [disabled]: 'not-allowed' },
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
    transitionProperty: 'background-color, border-color, box-shadow',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
})
