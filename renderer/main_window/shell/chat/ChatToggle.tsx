import { useLingui } from '@lingui/react/macro'
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import { Toggle } from '~/ui/toggle/Toggle.tsx'
import { useChatSession } from '../../chat/index.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { useIsActive } from '../../core/navigation/useIsActive.ts'

/** Opens and closes the chat beside the page. The home page has a place of its own for that. */
export function ChatToggle() {
  const { t } = useLingui()
  const { surface, panelOpen, setPanelOpen } = useChatSession()
  const onHome = useIsActive({ href: `/${useWorkspace().url_key}`, exact: true })
  if (surface === 'page' || onHome) return null
  return (
    <Toggle size="sm" Icon={SparkleIcon} pressed={panelOpen} aria-expanded={panelOpen} onPressedChange={setPanelOpen}>
      {t`Ask Tavrin`}
    </Toggle>
  )
}
