import { createContext, useContext } from 'react'

/** What a closed sidebar becomes: a narrow strip of icons, or nothing in view. */
export type SidebarCollapsible = 'icon' | 'offcanvas'

export interface SidebarState {
  /** Whether the sidebar beside the page is open. */
  open: boolean
  setOpen(open: boolean): void
  /** Inverts `open` and `openMobile` together. */
  toggle(): void
  collapsible: SidebarCollapsible
  /** The sidebar is closed to its icons. */
  isIconRail: boolean
  /** Whether the sheet shows that takes the sidebar's place in a narrow window. */
  openMobile: boolean
  setOpenMobile(open: boolean): void
}

export const SidebarContext = createContext<SidebarState | null>(null)

export function useSidebar(): SidebarState {
  const state = useContext(SidebarContext)
  if (!state) throw new Error('Sidebar components must be used within a SidebarProvider.')
  return state
}
