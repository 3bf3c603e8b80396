/*
 * Draws the triangle that leads from a tooltip to its anchor. The path points up, and the styles
 * turn and place it by the side the popup is on.
 */
import { Tooltip as BaseTooltip } from '@base-ui/react/tooltip'
import * as stylex from '@stylexjs/stylex'
import { colors } from '../tokens.stylex'

/**
 * TooltipPopup adds this to its offset. The path is drawn for a height of 5, so both change
 * together.
 */
export const ARROW_HEIGHT = 5

export function TooltipArrow() {
  return (
    <BaseTooltip.Arrow {...stylex.props(styles.arrow)}>
      <svg width="10" height={ARROW_HEIGHT} viewBox="0 0 10 5" {...stylex.props(styles.shape)}>
        <path d="M0 5 4.2 0.7Q5 0 5.8 0.7L10 5Z" />
      </svg>
    </BaseTooltip.Arrow>
  )
}

/**
 * Turned by 90 degrees, the 10 by 5 box reaches 2.5px less far sideways, so -7 leaves an overlap
 * of 0.5px.
 */
const styles = stylex.create({
  arrow: {
    width: 10,
    height: ARROW_HEIGHT,
    top: { default: null, ':is([data-side="bottom"])': -ARROW_HEIGHT },
    bottom: { default: null, ':is([data-side="top"])': -ARROW_HEIGHT },
    left: { default: null, ':is([data-side="right"])': -7 },
    right: { default: null, ':is([data-side="left"])': -7 },
    transform: {
      default: null,
      ':is([data-side="top"])': 'rotate(180deg)',
      ':is([data-side="right"])': 'rotate(-90deg)',
      ':is([data-side="left"])': 'rotate(90deg)',
    },
  },
  shape: { display: 'block', fill: colors.bgInverse },
})
