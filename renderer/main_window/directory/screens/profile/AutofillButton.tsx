/*
 * Sends the assistant a fixed `/autofill` message with its matching action, for the page that
 * `contextSource` stands for, and stays disabled while that is being asked.
 */
import { useLingui } from '@lingui/react/macro'
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import { Button } from '~/ui/button/Button.tsx'
import { useAskOnce } from '../../../chat/session/ChatSession.ts'
import type { ChatContextSource } from '../../../chat/contextSource.ts'

const AUTOFILL = { text: '/autofill', actions: [{ type: 'autofill' as const }] }

/** Lets the assistant find what is missing on an entity's page. */
export function AutofillButton({ contextSource }: { contextSource: ChatContextSource }) {
  const { t } = useLingui()
  const { isAsking, ask } = useAskOnce()
  // Asks in the panel, and goes on in the active thread instead of always starting another.
  const start = () => ask({ input: AUTOFILL, contextSource, reuseActiveThread: true, surface: 'panel' })
  return (
    <Button variant="ai" size="sm" Icon={SparkleIcon} iconWeight="fill" disabled={isAsking} onClick={start}>
      {t`Autofill`}
    </Button>
  )
}
