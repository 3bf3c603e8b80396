/*
 * Keeps two separate states, the sidebar beside the page and its sheet in a narrow window, and
 * hands them down through one context. The first can belong to the caller, the second is always
 * kept here.
 */
import { useMemo, useState, type ReactNode } from 'react'
import { TooltipProvider } from '../tooltip/Tooltip.tsx'
import { SidebarContext, type SidebarCollapsible, type SidebarState } from './sidebarContext.ts'

const TOOLTIP_DELAY_MS = 300

export interface SidebarProviderProps {
  defaultOpen?: boolean
  /** Makes `open` the caller's. */
  open?: boolean
  onOpenChange?: (open: boolean) => void
  collapsible?: SidebarCollapsible
  children?: ReactNode
}

export function SidebarProvider({
  defaultOpen = true,
  open: givenOpen,
  onOpenChange,
  collapsible = 'icon',
  children,
}: SidebarProviderProps) {
  const [ownOpen, setOwnOpen] = useState(defaultOpen)
  const [openMobile, setOpenMobile] = useState(false)
  // A given `false` counts too, as `??` only passes over null and undefined.
  const open = givenOpen ?? ownOpen

  // All entries of a sidebar read it: it only changes when one of its values does.
  const state = useMemo<SidebarState>(() => {
    // When the caller owns `open`, nothing changes until it passes the new value back.
    const setOpen = (next: boolean) => {
      if (givenOpen === undefined) setOwnOpen(next)
      onOpenChange?.(next)
    }
    return {
      open,
      setOpen,
      toggle() {
        // Each is inverted from its own value: true and false become false and true.
        setOpen(!open)
        setOpenMobile(!openMobile)
      },
      collapsible,
      isIconRail: !open && collapsible === 'icon',
      openMobile,
      setOpenMobile,
    }
  }, [givenOpen, open, openMobile, collapsible, onOpenChange])

  return (
    <SidebarContext value={state}>
      <TooltipProvider delay={TOOLTIP_DELAY_MS}>{children}</TooltipProvider>
    </SidebarContext>
  )
}
