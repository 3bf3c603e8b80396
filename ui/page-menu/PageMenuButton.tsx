import type { ReactElement } from 'react'
import { useLingui } from '@lingui/react/macro'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { DotsThreeIcon } from '@phosphor-icons/react/DotsThree'
import { Button, type ButtonProps } from '../button/Button.tsx'
import { TooltipRoot, TooltipTrigger } from '../tooltip/Tooltip.tsx'
import { TooltipPopup } from '../tooltip/TooltipPopup.tsx'

/** It names the thing itself where there is a `name`. */
export type PageMenuLabel = { label: string; name?: undefined } | { name: string; label?: string }

export type PageMenuButtonProps = PageMenuLabel &
  Pick<ButtonProps, 'ref' | 'onClick' | 'onKeyDown' | 'aria-haspopup' | 'aria-expanded'> & {
    /** Makes the button the trigger of a menu. */
    wrap?: (button: ReactElement) => ReactElement
  }

/** The button for the actions of a page or a row. `ActionMenu` and `PageMenuTrigger` bring the menu. */
export function PageMenuButton({ label, name, wrap = (button) => button, ...others }: PageMenuButtonProps) {
  const { t } = useLingui()
  const text = name === undefined ? label : t`More options for ${name}`
  const Icon = name === undefined ? DotsThreeIcon : CaretDownIcon
  return (
    <TooltipRoot>
      <TooltipTrigger render={wrap(<Button {...others} variant="ghost" size="sm" Icon={Icon} aria-label={text} />)} />
      <TooltipPopup>{text}</TooltipPopup>
    </TooltipRoot>
  )
}
