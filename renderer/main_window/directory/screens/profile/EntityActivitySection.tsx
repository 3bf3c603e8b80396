/*
 * Shows an entity's activity under a heading and loads more of it on demand. The paged query is
 * turned into items, an error and paging state, and the feed gets these together with the
 * workspace's `url_key` and a way to draw links inside the app.
 */
import { useLingui } from '@lingui/react/macro'
import type { EntityKind, Id } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { LoadErrorLine } from '~/ui/state/ErrorState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { AppLink } from '../../../core/navigation/AppLink.tsx'
import { usePagedList } from '../../../core/page/usePagedList.ts'
import { useWorkspace } from '../../../core/session/session.ts'
import { EntityActivityFeed } from '../../../entities/activity/EntityActivityFeed.tsx'
import { useEntityActivities } from '../../../entities/entityQueries.ts'

export interface EntityActivitySectionProps {
  workspaceId: Id
  entityId: Id
  entityType: EntityKind
}

/** What has happened to an entity, on its page. */
export function EntityActivitySection({ workspaceId, entityId, entityType }: EntityActivitySectionProps) {
  const { t } = useLingui()
  const { url_key } = useWorkspace()
  const query = useEntityActivities(workspaceId, entityId)
  // The items are looked at before the error: once some are there, the feed stays even if an error
  // is reported as well. The error line needs an error and no items, and with neither the section
  // counts as loading.
  const { items, error, hasMore, loadingMore, loadMore } = usePagedList(t`Couldn't load activity`, query)
  return (
    <Column gap="lg">
      <Text as="h2" variant="heading3" color="textPrimary">{t`Activity`}</Text>
      {items ? (
        <EntityActivityFeed
          activities={items}
          entityType={entityType}
          hasNextPage={hasMore}
          isFetchingNextPage={loadingMore}
          onLoadMore={loadMore}
          workspaceUrlKey={url_key}
          renderLink={(path) => <AppLink href={path} />}
        />
      ) : error ? (
        <LoadErrorLine error={error} />
      ) : (
        <LoadingState label={t`Loading activity`} />
      )}
    </Column>
  )
}
