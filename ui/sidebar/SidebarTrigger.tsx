/*
 * Renders an icon button that calls the context's `toggle`, with one text as both its accessible
 * name and its tooltip. It must stand below the provider, or `useSidebar` throws.
 */
import { SidebarSimpleIcon } from '@phosphor-icons/react/SidebarSimple'
import { Button } from '../button/Button.tsx'
import type { Style } from '../scales.ts'
import { TooltipRoot, TooltipTrigger } from '../tooltip/Tooltip.tsx'
import { TooltipPopup } from '../tooltip/TooltipPopup.tsx'
import { useWideWindow } from '../useMediaQuery.ts'
import { useSidebar } from './sidebarContext.ts'

export interface SidebarTriggerProps {
  collapseLabel: string
  expandLabel: string
  style?: Style
}

/** Opens and closes the sidebar, or in a narrow window its sheet. */
export function SidebarTrigger({ collapseLabel, expandLabel, style }: SidebarTriggerProps) {
  const { open, openMobile, toggle } = useSidebar()
  const wide = useWideWindow()
  // The label follows the state that counts at this window width. In a narrow window with `open`
  // true and the sheet closed, it is `expandLabel`.
  const label = (wide ? open : openMobile) ? collapseLabel : expandLabel
  return (
    <TooltipRoot>
      <TooltipTrigger
        render={
          <Button
            variant="ghost"
            size="sm"
            Icon={SidebarSimpleIcon}
            aria-label={label}
            onClick={toggle}
            style={style}
          />
        }
      />
      <TooltipPopup side="bottom">{label}</TooltipPopup>
    </TooltipRoot>
  )
}
