/*
 * Shows how many work items an entity is linked with, on a button that opens them in a popover.
 * The linked items and the link actions come from two hooks for the same entity, and the panel in
 * the popover groups the items by kind and offers a picker. The right to update decides which
 * callbacks the panel receives, and a missing callback takes its control away. Failures of the
 * first load fill the popover, those of later pages appear as a toast.
 */
import type { ReactNode } from 'react'
import { Plural, useLingui } from '@lingui/react/macro'
import { ListChecksIcon } from '@phosphor-icons/react/ListChecks'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { colors, sizes, spacing } from '~/ui/tokens.stylex'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { WORK_ITEM_KIND_LABELS } from '../../core/vocabulary/labels.ts'
import { WORK_ITEM_KINDS } from '../contextItems.ts'
import { LinksPanel, type LinksPanelProps } from '../LinksPanel.tsx'
import { useLinkedWorkItems } from './useLinkedWorkItems.ts'
import { useWorkItemLinkActions } from './useWorkItemLinkActions.ts'
import { WorkItemList } from './WorkItemList.tsx'
import { WorkItemPicker } from './WorkItemPicker.tsx'
import { workItemId, type WorkItem } from './workItems.ts'

export interface WorkItemLinksButtonProps {
  workspaceId: Id
  entityId: Id
  canUpdate: boolean
  /** Stands before the button, and only together with it. */
  leading?: ReactNode
}

/** Counts the projects and tasks that an entity belongs to, and opens them as a list. */
export function WorkItemLinksButton({ workspaceId, entityId, canUpdate, leading }: WorkItemLinksButtonProps) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const linked = useLinkedWorkItems(workspaceId, entityId)
  const { link, unlink, isPending } = useWorkItemLinkActions(workspaceId, entityId)
  const { count, loadError } = linked
  // Its usual room is kept: a line that comes later would move the page.
  if (linked.isPendingFirstLoad) return <span aria-hidden {...stylex.props(styles.room)} />
  // Someone who may update still gets the button at 0, as the way to add a first link. After a
  // failed load it stays for everyone, because a count of 0 then says nothing. Returning null
  // drops `leading` too.
  if (!canUpdate && count === 0 && !loadError) return null

  // A failure arrives as the value of the promise, so it is checked here and not caught.
  const loadMore = async () => {
    const error = await linked.fetchNextPage()
    if (error) showFailure(t`Couldn't load work items`, error)
  }
  // The label goes by the count first: 1 gives '1 work item', 3 gives '3 work items'. At 0 those
  // who may update read the invitation to link, and others read 'Work items', which they reach
  // only when loading failed.
  return (
    <Row align="center" gap="sm">
      {leading}
      <Popover>
        <PopoverTrigger
          render={
            <Button variant="ghost" size="xs" inset="none" Icon={ListChecksIcon} style={styles.trigger}>
              {count > 0 ? (
                <Plural value={count} one="# work item" other="# work items" />
              ) : canUpdate ? (
                t`Link project or task`
              ) : (
                t`Work items`
              )}
            </Button>
          }
        />
        <PopoverContent align="start" aria-label={t`Work items`} style={styles.popup}>
          {loadError ? (
            <LoadErrorState title={t`Couldn't load work items`} error={loadError} />
          ) : (
            <WorkItemLinksPanel
              workspaceId={workspaceId}
              items={linked.items}
              onAdd={canUpdate ? (item) => void link(item) : undefined}
              onRemove={canUpdate ? (item) => void unlink(item) : undefined}
              disabled={isPending}
              onLoadMore={linked.hasNextPage ? () => void loadMore() : undefined}
              isLoadingMore={linked.isFetchingNextPage}
            />
          )}
        </PopoverContent>
      </Popover>
    </Row>
  )
}

interface WorkItemLinksPanelProps extends Pick<LinksPanelProps, 'onLoadMore' | 'isLoadingMore'> {
  workspaceId: Id
  items: WorkItem[]
  /** Without it nothing can be added. */
  onAdd?: (item: WorkItem) => void
  /**
   * Without it the rows have no control for removing.
   */
  onRemove?: (item: WorkItem) => void
  /** For removing alone: the next can be added meanwhile. */
  disabled: boolean
}

function WorkItemLinksPanel({ workspaceId, items, onAdd, onRemove, disabled, ...panel }: WorkItemLinksPanelProps) {
  const { t } = useLingui()
  // Groups follow the order of WORK_ITEM_KINDS, and items keep their order within a group: a task,
  // a project and another task give one project and two tasks. Groups without items are filtered
  // out below, so no heading stands over an empty list.
  const groups = WORK_ITEM_KINDS.map((kind) => ({ kind, items: items.filter(({ type }) => type === kind) }))
  return (
    <LinksPanel
      {...panel}
      scrolls
      title={t`Work items`}
      pickerTitle={t`Link project or task`}
      addLabel={t`Link project or task`}
      groups={groups
        .filter((group) => group.items.length > 0)
        .map((group) => ({
          key: group.kind,
          label: t(WORK_ITEM_KIND_LABELS[group.kind]),
          list: <WorkItemList items={group.items} {...{ onRemove, disabled }} />,
        }))}
      renderPicker={
        onAdd &&
        ((onPicked) => (
          <WorkItemPicker
            workspaceId={workspaceId}
            excludedIds={items.map(workItemId)}
            onSelect={(item) => {
              // The linking is started and not awaited, so onPicked runs before it is known
              // whether the link was made. The picker excludes the new item only once it has
              // arrived in `items`.
              onAdd(item)
              onPicked()
            }}
            fixedHeight
          />
        ))
      }
    />
  )
}

/**
 * The room stands in for the button during the first load, hence the height of an extra small
 * control. The popup is 400 wide but gives way where less width is available.
 */
const styles = stylex.create({
  room: { width: 120, height: sizes.controlXs },
  trigger: { color: colors.textTertiary },
  popup: { width: 400, maxWidth: 'var(--available-width)', padding: spacing.md },
})
