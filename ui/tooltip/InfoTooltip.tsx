/*
 * Renders a small icon button that shows an explanation in a tooltip. It uses the Base UI root
 * directly instead of TooltipRoot, so the tooltip keeps Escape for itself and a dialog around it
 * stays open. A generated id ties the button to the popup: the label is the button's name, the
 * content its description.
 */
import { useId, type ComponentPropsWithRef, type ReactNode } from 'react'
import { Tooltip as BaseTooltip } from '@base-ui/react/tooltip'
import { InfoIcon } from '@phosphor-icons/react/Info'
import { msg } from '@lingui/core/macro'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { iconSizeStyles, type Style } from '../scales.ts'
import { colors, motion, radii } from '../tokens.stylex'
import { TooltipTrigger, type TooltipProps } from './Tooltip.tsx'
import { TooltipPopup, type TooltipPlacement } from './TooltipPopup.tsx'
import { useKitText } from '../useKitText.ts'

/**
 * The HTML attribute `content` is a string, so it is taken out to let the prop below be any node.
 */
export type InfoTooltipProps = Omit<ComponentPropsWithRef<'button'>, 'style' | 'className' | 'content'> &
  TooltipPlacement & {
    content: ReactNode
    label?: string
    Icon?: IconGlyph
    contentStyle?: Style
    tooltipProps?: TooltipProps['tooltipProps']
    style?: Style
  }

export function InfoTooltip({
  content,
  label,
  Icon = InfoIcon,
  side,
  align,
  sideOffset,
  contentStyle,
  tooltipProps,
  style,
  ...others
}: InfoTooltipProps) {
  const text = useKitText()
  // The popup is in the document only while open, so the description exists just then. Props of
  // the caller are spread after these attributes, and an aria-describedby among them would cut
  // this link.
  const popupId = useId()
  return (
    // Its text was asked for, so Escape closes it alone.
    <BaseTooltip.Root {...tooltipProps}>
      <TooltipTrigger
        // Pressing it asks for the text as well.
        closeOnClick={false}
        render={
          <button
            type="button"
            aria-label={label ?? text(msg`More information`)}
            aria-describedby={popupId}
            {...others}
            {...stylex.props(styles.trigger, style)}
          >
            <Icon aria-hidden {...stylex.props(iconSizeStyles.sm)} />
          </button>
        }
      />
      <TooltipPopup id={popupId} side={side} align={align} sideOffset={sideOffset} style={contentStyle}>
        {content}
      </TooltipPopup>
    </BaseTooltip.Root>
  )
}

/**
 * The focus outline takes no room, so text beside the button doesn't shift.
 */
const styles = stylex.create({
  trigger: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    width: 16,
    height: 16,
    padding: 0,
    borderWidth: 0,
    borderRadius: radii.full,
    backgroundColor: 'transparent',
    color: { default: colors.textTertiary, ':hover': colors.textSecondary },
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
    outlineOffset: 1,
    transitionProperty: 'color',
    transitionDuration: motion.durationFast,
    transitionTimingFunction: motion.easingOut,
  },
})
