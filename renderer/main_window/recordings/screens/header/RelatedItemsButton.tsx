/*
 * Shows how many items an entity is linked with, and opens a popover that lists them and, with the
 * right to update, lets them be added or removed. Data and actions come from useRelatedItems; this
 * component decides what to show while loading, when empty and after a failure.
 */
import type { ReactNode } from 'react'
import { Plural, useLingui } from '@lingui/react/macro'
import { LinkIcon } from '@phosphor-icons/react/Link'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { LoadErrorLine } from '~/ui/state/ErrorState.tsx'
import { ContextItemsPanel } from '../../../entities/ContextItemsPanel.tsx'
import { PropertyButton, PropertyRoom } from './Property.tsx'
import { useRelatedItems } from './useRelatedItems.ts'

export interface RelatedItemsButtonProps {
  workspaceId: Id
  entityId: Id
  canUpdate: boolean
  hideWhenEmpty?: boolean
  /** Stands before the button, as long as that is there. */
  leading?: ReactNode
}

export function RelatedItemsButton(props: RelatedItemsButtonProps) {
  const { workspaceId, entityId, canUpdate, hideWhenEmpty = false, leading } = props
  const { t } = useLingui()
  const related = useRelatedItems(workspaceId, entityId)
  const { items, count, isMutating } = related
  // Takes up room during the first load so the row doesn't shift afterwards. Without hideWhenEmpty
  // the button is there at once, reading "Related" because the count is still 0.
  if (hideWhenEmpty && related.isPendingFirstLoad) return <PropertyRoom />
  // Someone who may update keeps the button at a count of 0, since it is the way to add the first
  // item. Returning null before the leading dot is rendered leaves the surrounding Property empty,
  // so that hides as well.
  if (hideWhenEmpty && !canUpdate && count === 0) return null
  return (
    <>
      {leading}
      <Popover>
        <PopoverTrigger render={<PropertyButton Icon={LinkIcon} />}>
          {count === 0 ? t`Related` : <Plural value={count} one="# related item" other="# related items" />}
        </PopoverTrigger>
        <PopoverContent align="start" aria-label={t`Related`} style={styles.popup}>
          {related.loadError ? (
            <LoadErrorLine error={related.loadError} />
          ) : (
            <ContextItemsPanel
              workspaceId={workspaceId}
              items={items}
              title={t`Related`}
              pickerTitle={t`Add related item`}
              excludedIds={[entityId]}
              onAdd={canUpdate ? related.addItem : undefined}
              onRemove={canUpdate ? related.removeItem : undefined}
              linked
              disabled={isMutating}
              onLoadMore={related.hasMore ? related.loadMore : undefined}
              isLoadingMore={related.loadingMore}
            />
          )}
        </PopoverContent>
      </Popover>
    </>
  )
}

const styles = stylex.create({ popup: { width: 360 } })
