/*
 * Looks up the item that the history is narrowed to and draws a line with a funnel icon and the
 * item's name. The caller gives the source, and the query hook finds the item.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import { FunnelSimpleIcon } from '@phosphor-icons/react/FunnelSimple'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import type { ChatContextSource } from '../contextSource.ts'
import { scopeItemLabel } from '../scopeItemLabel.ts'
import { useScopeItem } from '../thread/threadQueries.ts'

/** Says that only the chats about one item are listed. */
export function ChatHistoryScopeNotice({ workspaceId, source }: { workspaceId: Id; source: ChatContextSource }) {
  const { t } = useLingui()
  const item = useScopeItem(workspaceId, source)
  // Without the item there is no name to show, so nothing is drawn. The hooks must stay above this
  // return.
  if (!item) return null
  const title = scopeItemLabel(item, t)
  return (
    <Text variant="caption" color="textTertiary" style={styles.notice}>
      <FunnelSimpleIcon aria-hidden {...stylex.props(iconSizeStyles.xs, styles.icon)} />
      <span>
        <Trans>
          Chats for <b>{title}</b>
        </Trans>
      </span>
    </Text>
  )
}

/**
 * `anywhere` also breaks a long title that has no spaces.
 */
const styles = stylex.create({
  notice: { display: 'flex', gap: spacing.xs, padding: spacing.md, overflowWrap: 'anywhere' },
  icon: { flexShrink: 0, marginBlockStart: 2 },
})
