import { Trans } from '@lingui/react/macro'
import type { Comment } from '~/api/index.ts'
import { readPagedList } from '~/api/pagedList.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { CommentItem } from './CommentItem.tsx'
import { useCommentRepliesQuery } from './useCommentRepliesQuery.ts'

export interface CommentRepliesProps {
  parentComment: Comment
  pageSize?: number
}

/** The newest replies, in the order in which they were written. */
export function CommentReplies({ parentComment, pageSize = 20 }: CommentRepliesProps) {
  const query = useCommentRepliesQuery(parentComment, { page_size: pageSize })
  const { items = [], hasMore, loadingMore, loadMore } = readPagedList(query)
  if (items.length === 0) return null
  return (
    <Column gap="xl">
      {hasMore && (
        <Row>
          <Button variant="ghost" size="sm" loading={loadingMore} onClick={() => void loadMore()}>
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
