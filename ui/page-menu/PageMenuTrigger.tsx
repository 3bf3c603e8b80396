import { useLingui } from '@lingui/react/macro'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { DotsThreeIcon } from '@phosphor-icons/react/DotsThree'
import { Button } from '../button/Button.tsx'
import { DropdownMenuTrigger } from '../menu/DropdownMenu.tsx'
import { TooltipRoot, TooltipTrigger } from '../tooltip/Tooltip.tsx'
import { TooltipPopup } from '../tooltip/TooltipPopup.tsx'

/** Opens the menu of a page's or a row's actions. It names the thing itself where there is a `name`. */
export type PageMenuTriggerProps = { label: string; name?: undefined } | { name: string; label?: string }

export function PageMenuTrigger({ label, name }: PageMenuTriggerProps) {
  const { t } = useLingui()
  const text = name === undefined ? label : t`More options for ${name}`
  const Icon = name === undefined ? DotsThreeIcon : CaretDownIcon
  return (
    <TooltipRoot>
      <TooltipTrigger
        render={<DropdownMenuTrigger render={<Button variant="ghost" size="sm" Icon={Icon} aria-label={text} />} />}
      />
      <TooltipPopup>{text}</TooltipPopup>
    </TooltipRoot>
  )
}
