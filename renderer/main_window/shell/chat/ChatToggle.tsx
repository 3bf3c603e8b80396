import { useEffect, useRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import { Toggle } from '~/ui/toggle/Toggle.tsx'
import { useChatSession } from '../../chat/ChatSession.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { useIsActive } from '../../core/navigation/useIsActive.ts'

/** Opens and closes the chat beside the page. The home page has a place of its own for that. */
export function ChatToggle() {
  const { t } = useLingui()
  const { surface, panelOpen, setPanelOpen } = useChatSession()
  const onHome = useIsActive({ href: `/${useWorkspace().url_key}`, exact: true })
  const button = useRef<HTMLButtonElement>(null)
  const wasOpen = useRef(false)
  useEffect(() => {
    // Who closed the panel from inside it had the focus there.
    if (wasOpen.current && !panelOpen && document.activeElement === document.body) button.current?.focus()
    wasOpen.current = panelOpen
  }, [panelOpen])

  if (surface === 'page' || onHome) return null
  return (
    <Toggle
      ref={button}
      size="sm"
      Icon={SparkleIcon}
      pressed={panelOpen}
      aria-expanded={panelOpen}
      onPressedChange={setPanelOpen}
    >
      {t`Ask Tavrin`}
    </Toggle>
  )
}
