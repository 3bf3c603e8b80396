/*
 * Lays out one report on a project: a line with health, author, date and actions, then the text,
 * then whatever the caller adds as children. Only health and body are required; the author, the
 * date and the actions each leave the line when they are missing. The compact form turns the
 * Markdown into plain text, and the full form renders it.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { ProjectHealth, Timestamp, UserSummary } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { formatDate } from '~/ui/format/format.ts'
import { markdownToPlainText } from '~/ui/format/markdownToPlainText.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { MarkdownView } from '~/ui/markdown/MarkdownView.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sizes } from '~/ui/tokens.stylex'
import { ASSISTANT_MARKDOWN } from '../core/assistantMarkdown.tsx'
import { ActivityActorName } from '../entities/activity/ActivityActorName.tsx'
import { ProjectHealthBadge } from './ProjectHealthBadge.tsx'

export interface ProjectUpdateCardProps {
  health: ProjectHealth
  /** Markdown. */
  body: string
  /**
   * Without a user no author is shown at all, not even when isAi is set.
   */
  user?: Pick<UserSummary, 'name' | 'avatar_url'> | null
  /** The assistant has written it. */
  isAi?: boolean
  /**
   * Printed as a date by the card itself. The health badge isn't given it, or the line would show
   * an age as well.
   */
  createdAt?: Timestamp | null
  /** At the end of the first line. */
  actions?: ReactNode
  /** Three lines of plain text. */
  compact?: boolean
  children?: ReactNode
}

/** A status report on a project. */
export function ProjectUpdateCard(props: ProjectUpdateCardProps) {
  // isAi counts in two places: the name of the author and, in the full form, the components that
  // render the Markdown. The compact form has no use for the latter.
  const { health, body, user, isAi = false, createdAt, actions, compact = false, children } = props
  const { i18n } = useLingui()
  return (
    <Column gap="md" style={styles.card}>
      <Row align="center" gap="md" wrap style={styles.header}>
        <ProjectHealthBadge health={health} />
        {user && (
          <Row align="center" gap="sm">
            <Avatar size="sm" name={user.name} src={user.avatar_url} autoColor />
            <Text variant="label3" color="textPrimary">
              <ActivityActorName user={user} isAi={isAi} />
            </Text>
          </Row>
        )}
        {createdAt && (
          <Text as="time" dateTime={createdAt} variant="body3" color="textTertiary">
            {formatDate(i18n, createdAt, { dateStyle: 'medium' })}
          </Text>
        )}
        {actions && <div {...stylex.props(styles.actions)}>{actions}</div>}
      </Row>
      {compact ? (
        <Text as="p" variant="body2" color="textSecondary" numberOfLines={3} style={styles.summary}>
          {markdownToPlainText(body)}
        </Text>
      ) : (
        <MarkdownView variant="prose" components={isAi ? ASSISTANT_MARKDOWN : undefined}>
          {body}
        </MarkdownView>
      )}
      {children}
    </Column>
  )
}

/**
 * The header is at least as high as a small control, even without actions. The automatic margin
 * pushes the actions to the end of the line, and the summary drops the browser's own paragraph
 * margins.
 */
const styles = stylex.create({
  card: { minWidth: 0 },
  header: { minHeight: sizes.controlSm },
  actions: { marginInlineStart: 'auto' },
  summary: { margin: 0 },
})
