/*
 * Shows one comment in a frame, with its replies folded away behind a button. While closed, the
 * button carries the reply count from useReplyCount; pressing it swaps the button for the list of
 * replies and a composer that answers this comment. Nothing here closes the thread again, so it
 * stays open for as long as the component is mounted.
 */
import { useState } from 'react'
import { Plural, Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Comment, Id } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { CommentItem } from '../../comments/CommentItem.tsx'
import { CommentReplies } from '../../comments/CommentReplies.tsx'
import { useReplyCount } from '../../comments/useCommentRepliesQuery.ts'
import { TaskCommentComposer } from './TaskCommentComposer.tsx'

/**
 * Given both to the reply count and to the list of replies, so the two ask for pages of the same
 * size.
 */
const PAGE_SIZE = 20

/** A comment of a task with its replies, which open below it. */
export function TaskCommentThread({ comment, taskId }: { comment: Comment; taskId: Id }) {
  const { t } = useLingui()
  const [isOpen, setOpen] = useState(false)
  // The hook is told whether the thread is open, and its ref is put on the whole section. A total
  // of 0 makes the button read Reply; 1 gives "1 reply" and 45 gives "45 replies".
  const { ref, replyCount: total } = useReplyCount(comment, { page_size: PAGE_SIZE }, isOpen)
  return (
    <section ref={ref} {...stylex.props(styles.thread)}>
      <CommentItem comment={comment} />
      {isOpen ? (
        <Column gap="xl" style={styles.replies}>
          <CommentReplies parentComment={comment} pageSize={PAGE_SIZE} />
          <TaskCommentComposer
            workspaceId={comment.workspace_id}
            taskId={taskId}
            parentCommentId={comment.id}
            placeholder={t`Leave a reply…`}
            submitLabel={t`Reply`}
            // Who opens the replies by this button comes to write one.
            // oxlint-disable-next-line jsx-a11y/no-autofocus
            autoFocus
          />
        </Column>
      ) : (
        <Row>
          <Button variant="ghost" size="sm" onClick={() => setOpen(true)} style={styles.open}>
            {total === 0 ? <Trans>Reply</Trans> : <Plural value={total} one="# reply" other="# replies" />}
          </Button>
        </Row>
      )}
    </section>
  )
}

/**
 * The negative inline margin of replies cancels the padding of thread, so the line above the
 * replies runs from edge to edge of the frame; the same amount as padding then brings the content
 * back into line. Change the two together.
 */
const styles = stylex.create({
  thread: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.xs,
    marginBlock: spacing.md,
    padding: spacing.lg,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.lg,
  },
  replies: {
    marginBlockStart: spacing.md,
    marginInline: `calc(-1 * ${spacing.lg})`,
    paddingBlockStart: spacing.lg,
    paddingInline: spacing.lg,
    borderTopWidth: 1,
    borderTopStyle: 'solid',
    borderTopColor: colors.borderSubtle,
  },
  /** Its text begins where the comment's does. */
  open: { marginInlineStart: 20 },
})
