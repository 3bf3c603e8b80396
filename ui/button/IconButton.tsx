import type { ReactNode } from 'react'
import type { IconGlyph } from '../icon.ts'
import { TooltipRoot, TooltipTrigger } from '../tooltip/Tooltip.tsx'
import { TooltipPopup } from '../tooltip/TooltipPopup.tsx'
import { Button, type ButtonProps } from './Button.tsx'

export type IconButtonProps = Omit<ButtonProps, 'children' | 'iconOnly' | 'IconEnd' | 'aria-label'> & {
  Icon: IconGlyph
  /** The button's name, which its tooltip shows. */
  label: string
  /** Shown instead of the name. */
  tooltip?: ReactNode
}

/** A quiet button with a glyph alone, whose name shows in a tooltip. It can be the trigger of a menu or a popover. */
export function IconButton({ label, tooltip = label, variant = 'ghost', size = 'sm', ...others }: IconButtonProps) {
  return (
    <TooltipRoot>
      <TooltipTrigger render={<Button aria-label={label} variant={variant} size={size} {...others} />} />
      <TooltipPopup>{tooltip}</TooltipPopup>
    </TooltipRoot>
  )
}
