import { useLingui } from '@lingui/react/macro'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { DotsThreeIcon } from '@phosphor-icons/react/DotsThree'
import { IconButton, type IconButtonProps } from '../button/IconButton.tsx'

/** It names the thing itself where there is a `name`. */
export type PageMenuLabel = { label: string; name?: undefined } | { name: string; label?: string }

export type PageMenuButtonProps = PageMenuLabel &
  Pick<IconButtonProps, 'ref' | 'onClick' | 'onKeyDown' | 'aria-haspopup' | 'aria-expanded'>

/** The button for the actions of a page or a row. `ActionMenu` and `PageMenuTrigger` bring the menu. */
export function PageMenuButton({ label, name, ...others }: PageMenuButtonProps) {
  const { t } = useLingui()
  return name === undefined ? (
    <IconButton {...others} Icon={DotsThreeIcon} label={label} />
  ) : (
    <IconButton {...others} Icon={CaretDownIcon} label={t`More options for ${name}`} />
  )
}
