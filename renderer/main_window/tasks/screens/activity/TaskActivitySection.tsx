/*
 * Shows the activity part of a task: subscribe controls, a composer for new comments, texts left
 * unsent, and the history. readPagedList turns the paged query into items, flags and errors, which
 * feed the list below. Loading, list and failure are tested separately rather than as
 * alternatives, so when a further page fails the entries already loaded stay in place with the
 * error beneath them.
 */
import { useLingui } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { readPagedList } from '~/api/pagedList.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { AppLink } from '../../../core/navigation/AppLink.tsx'
import { FOLLOWED } from '../../../core/query/lostAccess.ts'
import { TextsLeftHere } from '../../../core/drafts/LeftTexts.tsx'
import { TaskActivityFeed } from './TaskActivityFeed.tsx'
import { useTaskActivitiesQuery } from '../../taskQueries.ts'
import { TaskCommentComposer } from './TaskCommentComposer.tsx'
import { TaskCommentThread } from './TaskCommentThread.tsx'
import { TaskSubscribeControls } from './TaskSubscribeControls.tsx'

export interface TaskActivitySectionProps {
  workspaceId: Id
  taskId: Id
}

/** What has happened to a task, and what is said about it. */
export function TaskActivitySection({ workspaceId, taskId }: TaskActivitySectionProps) {
  const { t } = useLingui()
  const query = useTaskActivitiesQuery(workspaceId, taskId, undefined, FOLLOWED)
  const { items, error, nextPageError, hasMore, loadingMore, loadMore } = readPagedList(query)
  // An error of the query itself comes before one of a further page. The retry offered below asks
  // for the next page, so it is passed only when there are items; without them the error state
  // gets no retry function.
  const failure = error ?? nextPageError
  return (
    <Column gap="xl">
      <Row justify="between" align="center" gap="md">
        <Text as="h2" variant="label1">{t`Activity`}</Text>
        <TaskSubscribeControls {...{ workspaceId, taskId }} />
      </Row>
      <TaskCommentComposer {...{ workspaceId, taskId }} />
      <TextsLeftHere />
      {query.isPending && <LoadingState label={t`Loading activity`} />}
      {items && (
        <TaskActivityFeed
          activities={items}
          hasNextPage={hasMore}
          isFetchingNextPage={loadingMore}
          onLoadMore={() => void loadMore()}
          renderLink={(href) => <AppLink href={href} />}
          renderComment={(comment) => <TaskCommentThread comment={comment} taskId={taskId} />}
        />
      )}
      {failure !== null && (
        <LoadErrorState title={t`Couldn't load activity`} error={failure} onRetry={items && (() => void loadMore())} />
      )}
    </Column>
  )
}
