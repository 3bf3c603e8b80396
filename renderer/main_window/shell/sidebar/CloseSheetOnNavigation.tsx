import { useEffect } from 'react'
import { useRouter } from '@tanstack/react-router'
import { useSidebar } from '~/ui/sidebar/sidebarContext.ts'

/** Also when an entry leads to the page that is in view. Draws nothing, as a navigation draws only what it changes. */
export function CloseSheetOnNavigation() {
  const { setOpenMobile } = useSidebar()
  const router = useRouter()
  useEffect(() => router.subscribe('onBeforeLoad', () => setOpenMobile(false)), [router, setOpenMobile])
  return null
}
