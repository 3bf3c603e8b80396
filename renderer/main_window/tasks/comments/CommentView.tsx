/*
 * Lays out one comment: avatar, a header with name, origin, date and actions, then the Markdown
 * body, attachments and reactions. It sends and loads nothing itself; the interactive pieces come
 * in as slots from the caller. An editor, when given, replaces the whole layout.
 */
import type { ReactNode } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Attachment, Comment } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { Badge } from '~/ui/badge/Badge.tsx'
import { formatDate } from '~/ui/format/format.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { MarkdownView } from '~/ui/markdown/MarkdownView.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sizes } from '~/ui/tokens.stylex'

export interface CommentViewProps {
  comment: Comment
  /** Stands in place of the comment while it is being changed. */
  editor?: ReactNode
  /**
   * Pushed to the far end of the header. An element that renders nothing still counts as given, so
   * its wrapper is drawn then too.
   */
  actions?: ReactNode
  reactions?: ReactNode
  /**
   * Called only when the comment has attachments, so it needs no case for an empty list.
   */
  renderAttachments?: (attachments: Attachment[]) => ReactNode
}

export function CommentView({ comment, editor, actions, reactions, renderAttachments }: CommentViewProps) {
  const { i18n } = useLingui()
  // The caller may pass false for "not editing", which falls through to the normal view. Both
  // branches carry data-entry, so the comment can be found by its id in either state.
  if (editor) return <div data-entry={comment.id}>{editor}</div>
  // The user can be absent, hence the optional reads below; the name then stays blank.
  const { user, source, created_at, edited, body, attachments } = comment
  return (
    <Row gap="md" data-entry={comment.id}>
      <Avatar size="sm" name={user?.name} src={user?.avatar_url} autoColor style={styles.avatar} />
      <Column gap="sm" fill="horizontal">
        <Row gap="sm" align="center" style={styles.header}>
          <Text variant="label2" truncate>
            {user?.name}
          </Text>
          {source === 'email' && (
            <Badge size="sm">
              <Trans>Email</Trans>
            </Badge>
          )}
          <Text as="time" dateTime={created_at} variant="body3" color="textTertiary">
            {formatDate(i18n, created_at, { dateStyle: 'medium' })}
          </Text>
          {edited && (
            <Text variant="body3" color="textTertiary">
              <Trans>(edited)</Trans>
            </Text>
          )}
          {actions && <div {...stylex.props(styles.actions)}>{actions}</div>}
        </Row>
        <MarkdownView variant="prose">{body}</MarkdownView>
        {attachments.length > 0 && renderAttachments?.(attachments)}
        {reactions}
      </Column>
    </Row>
  )
}

const styles = stylex.create({
  // As high with the actions' button as without.
  header: { minHeight: sizes.controlSm },
  avatar: { marginBlockStart: 4 },
  actions: { marginInlineStart: 'auto' },
})
