/*
 * Shows who wrote a template, with avatar and name, and adds "(me)" if that is the signed-in user.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { SummaryTemplate } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { useSession } from '../../core/session/session.ts'

export function SummaryTemplateAuthor({ template: { user, user_id } }: { template: SummaryTemplate }) {
  const { t } = useLingui()
  const { session } = useSession()
  // Both texts use this name, and as a plain variable it gives the translated one a readable
  // placeholder.
  const authorName = user.name
  return (
    <Row align="center" gap="sm" style={styles.author}>
      <Avatar size="sm" src={user.avatar_url} name={authorName} autoColor />
      <Text variant="body3" color="textSecondary" truncate>
        {user_id === session.user.id ? t`${authorName} (me)` : authorName}
      </Text>
    </Row>
  )
}

/**
 * Allows the row to become narrower than a long name inside a flex container, so that the text can
 * be truncated.
 */
const styles = stylex.create({ author: { minWidth: 0 } })
