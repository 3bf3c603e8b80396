/*
 * Loads the workspace's chats in pages, narrowed to one item if a context source is given, and
 * draws them under a heading for each week. The paged list receives the query's result, the texts
 * for its states, and a function that turns the loaded threads into weeks. The weeks are grouped
 * by the time of a chat's last update, not of its creation. Selecting and deleting are passed
 * through to the rows, so what follows from them is up to the caller. When the list appears in a
 * dialog, it also takes over the focus.
 */
import { Fragment } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { ChatThread, Id } from '~/api/index.ts'
import { moveAmongItems } from '~/ui/focus/moveAmongItems.ts'
import { groupItemsByWeek, formatGroupRangeLabel } from '~/ui/format/date.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { PagedListView } from '../core/page/PagedListView.tsx'
import { usePagedList } from '../core/page/usePagedList.ts'
import { useWorkspace } from '../core/session/session.ts'
import { threadScopeParams, type ChatContextSource } from './contextSource.ts'
import { ChatHistoryRow } from './history/ChatHistoryRow.tsx'
import { ChatHistoryScopeNotice } from './history/ChatHistoryScopeNotice.tsx'
import { useThreads } from './thread/threadQueries.ts'

const PAGE_SIZE = 30

export interface ChatHistoryListProps {
  /**
   * Without a value, or with null, no row is marked as active.
   */
  activeThreadId?: Id | null
  /** Only the chats about this item. */
  contextSource?: ChatContextSource
  onSelect: (thread: ChatThread) => void
  onDeleted?: (thread: ChatThread) => void
}

/** The user's chats, the latest first. */
export function ChatHistoryList({ activeThreadId, contextSource, onSelect, onDeleted }: ChatHistoryListProps) {
  const { t } = useLingui()
  const { id: workspaceId } = useWorkspace()
  const errorTitle = t`Couldn't load chats`
  // The scope's parameters are spread last, so one with the same name as the page size would win
  // over it.
  const list = usePagedList(
    errorTitle,
    useThreads(workspaceId, { page_size: PAGE_SIZE, ...threadScopeParams(contextSource) }),
  )
  return (
    <Column fill="vertical">
      <PagedListView
        list={list}
        loadingLabel={t`Loading chats`}
        errorTitle={errorTitle}
        empty={
          <EmptyState
            title={t`No chats`}
            description={t`Start a chat to ask Tavrin about your meetings, files, or tasks.`}
          />
        }
      >
        {(threads) => <Weeks {...{ threads, activeThreadId, onSelect, onDeleted }} />}
      </PagedListView>
      {contextSource && <ChatHistoryScopeNotice workspaceId={workspaceId} source={contextSource} />}
    </Column>
  )
}

/**
 * The context source is left out because it has already done its work in the request: the weeks
 * get just the threads that came back.
 */
type WeeksProps = Omit<ChatHistoryListProps, 'contextSource'> & { threads: ChatThread[] }

/** Who opens the list comes to choose: it has the focus as soon as it is there. */
function takeFocus(list: HTMLElement | null): void {
  // React calls a ref with null when the element goes away, hence the first check. The focus moves
  // only while the dialog element itself holds it; if something inside the dialog has it already,
  // it stays there. Being declared outside the component, the function is the same on each render.
  // An inline one would be called again after every render and could pull the focus back.
  if (list && document.activeElement === list.closest('[role=dialog]')) list.querySelector('button')?.focus()
}

function Weeks({ threads, activeThreadId, onSelect, onDeleted }: WeeksProps) {
  const { t, i18n } = useLingui()
  // A chat that is written in again moves to the week of its new `updated_at` once the list is
  // read anew. The start of the week, in milliseconds, is the key, so a heading keeps its identity
  // while further pages add chats to it.
  return (
    <Column ref={takeFocus} onKeyDown={moveAmongItems}>
      {groupItemsByWeek(threads, ({ updated_at }) => new Date(updated_at)).map((week) => (
        <Fragment key={week.startTime.getTime()}>
          <Text as="h2" variant="label3" color="textTertiary" style={styles.week}>
            {formatGroupRangeLabel(week, i18n, t`This week`)}
          </Text>
          <Column role="list">
            {week.items.map((thread) => (
              <ChatHistoryRow
                key={thread.id}
                thread={thread}
                active={thread.id === activeThreadId}
                onSelect={onSelect}
                onDeleted={onDeleted}
              />
            ))}
          </Column>
        </Fragment>
      ))}
    </Column>
  )
}

const styles = stylex.create({
  week: { marginBlock: `${spacing.lg} ${spacing.xs}`, paddingInline: spacing.md },
})
