import { useLayoutEffect, useRef } from 'react'
import { SidebarSimpleIcon } from '@phosphor-icons/react/SidebarSimple'
import { Button } from '../button/Button.tsx'
import type { Style } from '../scales.ts'
import { TooltipRoot, TooltipTrigger } from '../tooltip/Tooltip.tsx'
import { TooltipPopup } from '../tooltip/TooltipPopup.tsx'
import { useWideWindow } from '../useMediaQuery.ts'
import { giveFocusAway, takeFocusOver } from './handOnFocus.ts'
import { TRIGGER_ATTRIBUTE, useSidebar } from './sidebarContext.ts'

export interface SidebarTriggerProps {
  collapseLabel: string
  expandLabel: string
  style?: Style
}

/** Opens and closes the sidebar, or in a narrow window its sheet. */
export function SidebarTrigger({ collapseLabel, expandLabel, style }: SidebarTriggerProps) {
  const { open, openMobile, toggle } = useSidebar()
  const wide = useWideWindow()
  const button = useRef<HTMLButtonElement>(null)
  useLayoutEffect(() => {
    const own = button.current!
    takeFocusOver(own)
    return () => giveFocusAway(own)
  }, [])
  const label = (wide ? open : openMobile) ? collapseLabel : expandLabel
  return (
    <TooltipRoot>
      <TooltipTrigger
        render={
          <Button
            ref={button}
            variant="ghost"
            size="sm"
            Icon={SidebarSimpleIcon}
            aria-label={label}
            onClick={toggle}
            {...{ [TRIGGER_ATTRIBUTE]: '' }}
            style={style}
          />
        }
      />
      <TooltipPopup side="bottom">{label}</TooltipPopup>
    </TooltipRoot>
  )
}
