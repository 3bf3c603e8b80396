import { useLingui } from '@lingui/react/macro'
import { HammerIcon } from '@phosphor-icons/react/Hammer'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { AppLayoutHeader } from '~/ui/app-layout/AppLayoutHeader.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { useChatSession } from '../../chat/ChatSession.ts'

/** The side panel's content: its header, and until the chat is built a word on that. */
export function ChatPanelBody() {
  const { t } = useLingui()
  const { setPanelOpen } = useChatSession()
  const area = 'Tavrin AI'
  const close = () => setPanelOpen(false)
  return (
    <Column fill="vertical" onKeyDown={({ key }) => key === 'Escape' && close()}>
      <AppLayoutHeader style={styles.header}>
        <Text variant="label2" truncate style={styles.title}>
          {area}
        </Text>
        <TooltipRoot>
          <TooltipTrigger
            render={<Button variant="ghost" size="sm" Icon={XIcon} aria-label={t`Close`} onClick={close} />}
          />
          <TooltipPopup side="bottom">{t`Close`}</TooltipPopup>
        </TooltipRoot>
      </AppLayoutHeader>
      <EmptyState media={{ Icon: HammerIcon }} title={area} description={t`This part isn't built yet.`} />
    </Column>
  )
}

const styles = stylex.create({
  header: { paddingInlineStart: spacing.lg, backgroundColor: 'transparent' },
  title: { flexGrow: 1 },
})
