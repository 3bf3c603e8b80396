/*
 * Loads the replies to a comment page by page and draws each as a full comment item. The query's
 * order is turned around for display, so a further page of older replies appears at the top, below
 * the button that loads it.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import type { Comment } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { CommentItem } from './CommentItem.tsx'
import { useCommentRepliesQuery } from './useCommentRepliesQuery.ts'

export interface CommentRepliesProps {
  parentComment: Comment
  pageSize?: number
}

/** The newest replies, in the order in which they were written. */
export function CommentReplies({ parentComment, pageSize = 20 }: CommentRepliesProps) {
  const { t } = useLingui()
  const failureTitle = t`Couldn't load replies`
  const query = useCommentRepliesQuery(parentComment, { page_size: pageSize }, FOLLOWED)
  const { items = [], error, hasMore, loadingMore, loadMore } = usePagedList(failureTitle, query)
  if (error) return <LoadErrorState title={failureTitle} error={error} />
  // Also covers the time before the first page has come, when items falls back to an empty list.
  if (items.length === 0) return null
  // toReversed makes a copy, so the query's own array keeps its order: replies held as 3, 2, 1 are
  // drawn as 1, 2, 3.
  return (
    <Column gap="xl">
      {hasMore && (
        <Row>
          <Button variant="ghost" size="sm" loading={loadingMore} onClick={loadMore}>
            <Trans>Load earlier replies</Trans>
          </Button>
        </Row>
      )}
      {items.toReversed().map((reply) => (
        <CommentItem key={reply.id} comment={reply} />
      ))}
    </Column>
  )
}
