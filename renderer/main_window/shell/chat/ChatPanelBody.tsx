import { useLingui } from '@lingui/react/macro'
import { HammerIcon } from '@phosphor-icons/react/Hammer'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Separator } from '~/ui/layout/Separator.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sizes } from '~/ui/tokens.stylex'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { useChatSession } from '../../chat/index.ts'

/** The side panel's content: its header, and until the chat is built a word on that. */
export function ChatPanelBody() {
  const { t } = useLingui()
  const { setPanelOpen } = useChatSession()
  const area = 'Tavrin AI'
  const close = () => setPanelOpen(false)
  return (
    <Column fill="vertical" onKeyDown={({ key }) => key === 'Escape' && close()}>
      <Row align="center" gap="xs" paddingInlineStart="lg" paddingInlineEnd="md" style={styles.header}>
        <Text variant="label2" truncate style={styles.title}>
          {area}
        </Text>
        <TooltipRoot>
          <TooltipTrigger
            render={<Button variant="ghost" size="sm" Icon={XIcon} aria-label={t`Close`} onClick={close} />}
          />
          <TooltipPopup side="bottom">{t`Close`}</TooltipPopup>
        </TooltipRoot>
      </Row>
      <Separator />
      <EmptyState media={{ Icon: HammerIcon }} title={area} description={t`${area} isn't built yet.`} />
    </Column>
  )
}

const styles = stylex.create({
  header: { flexShrink: 0, height: sizes.headerHeight },
  title: { flexGrow: 1 },
})
