/*
 * Renders the button that opens and closes the chat panel, together with the hint that points at
 * it. The chat session holds whether the panel is open, so the button follows when something else
 * closes it. The hint hook decides when to hint, and its one flag drives both the ring around the
 * button and the popover anchored to it.
 */
import { useRef } from 'react'
import { useLingui } from '@lingui/react/macro'
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { Toggle } from '~/ui/toggle/Toggle.tsx'
import { useChatSession } from '../../chat/session/ChatSession.ts'
import { useRouteContextSource } from '../../chat/contextSource.ts'
import { useIsActive } from '../../core/navigation/useIsActive.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { TourPicture } from '../help/TourPicture.tsx'
import { AttentionRing } from './AttentionRing.tsx'
import { useChatHint } from './chatHint.ts'
import { ChatHintPopover } from './ChatHintPopover.tsx'

/** Opens and closes the chat beside the page. The home page has a place of its own for a new chat. */
export function ChatToggle() {
  const { t } = useLingui()
  const { surface, threadId, panelOpen, setPanelOpen } = useChatSession()
  const onHome = useIsActive({ href: `/${useWorkspace().url_key}`, exact: true })
  const isOnRecording = useRouteContextSource()?.type === 'recording'
  // The hint's delay runs while a recording is in view. Because panelOpen is passed in, opening
  // the panel ends the hint, whatever opened it.
  const { hinting, closeHint, retireHint } = useChatHint({ panelOpen, enabled: isOnRecording })
  const button = useRef<HTMLButtonElement>(null)

  // On the home page the button shows only with a thread open. The return stands below the hooks,
  // which must run in every render.
  if (surface === 'page' || (onHome && !threadId)) return null
  // The value of aria-controls is the id of the panel, and the panel's own code finds this button
  // by it to give the focus back.
  return (
    <>
      <AttentionRing active={hinting}>
        <Toggle
          ref={button}
          size="sm"
          Icon={SparkleIcon}
          pressed={panelOpen}
          aria-expanded={panelOpen}
          aria-controls="chat"
          onPressedChange={setPanelOpen}
        >
          {t`Ask Tavrin`}
        </Toggle>
      </AttentionRing>
      <ChatHintPopover
        open={hinting}
        anchor={button}
        onClose={closeHint}
        dismissLabel={t`Dismiss`}
        media={<TourPicture name="chat-anywhere" />}
        title={t`Ask Tavrin`}
        action={
          <Button variant="link" size="xs" onClick={retireHint} style={styles.action}>
            {t`Don't show again`}
          </Button>
        }
      >
        {t`Ask about this page or give Tavrin a task.`}
      </ChatHintPopover>
    </>
  )
}

/**
 * The popover's column stretches its children, which would make the link as wide as the card.
 */
const styles = stylex.create({ action: { alignSelf: 'flex-start' } })
