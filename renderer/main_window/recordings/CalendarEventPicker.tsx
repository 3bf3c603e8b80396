/*
 * Offers a search over calendar events and hands the chosen one to the caller. The typed text
 * feeds the events query, and useRemotePicker turns its result into the items and props that
 * SearchAdder shows. The calendar accounts are loaded beside it, just to tell a search without
 * results from having no calendar at all.
 */
import { useLingui } from '@lingui/react/macro'
import type { ExternalCalendarEvent, Id } from '~/api/index.ts'
import { SearchAdder } from '~/ui/combobox/SearchAdder.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { usePickerSearch, useRemotePicker } from '../core/page/useRemotePicker.ts'
import { IntegrationCategoryConnectButton } from '../integrations/IntegrationCategoryConnectButton.tsx'
import { useCalendarAccounts, useExternalCalendarEvents } from '../scheduling/calendarHooks.ts'
import { calendarEventKey, UNTITLED_EVENT_LABEL } from './calendarEvents.ts'
import { CalendarEventText, ConferenceLogo } from './CalendarEventSummary.tsx'

export interface CalendarEventPickerProps {
  workspaceId: Id
  /** May answer whether it went well. */
  onSelect: (event: ExternalCalendarEvent) => void | Promise<boolean>
}

/** Finds an event in the user's own calendars. */
export function CalendarEventPicker({ workspaceId, onSelect }: CalendarEventPickerProps) {
  const { t } = useLingui()
  const search = usePickerSearch()
  const { data: calendars } = useCalendarAccounts(workspaceId)
  // Without search text the query gets undefined instead of an empty string. Events are told apart
  // by calendarEventKey both here and in SearchAdder; keep the two alike.
  const { items, isFirstLoad, picker } = useRemotePicker({
    search,
    query: useExternalCalendarEvents(workspaceId, search.query ? { query: search.query } : undefined),
    keyOf: ({ reference }) => calendarEventKey(reference),
    placeholder: t`Search events`,
    failureTitle: t`Couldn't load events`,
  })
  // Props written after the spread win over those in picker. While the accounts are loading their
  // length is undefined, which isn't 0, so the offer to connect a calendar waits until it is known
  // that there are none.
  return (
    <SearchAdder
      {...picker}
      options={items}
      keyOf={({ reference }) => calendarEventKey(reference)}
      labelOf={({ title }) => title || t(UNTITLED_EVENT_LABEL)}
      renderOption={(event) => (
        <Row align="center" gap="md" fill="horizontal">
          <CalendarEventText event={event} />
          <ConferenceLogo event={event} />
        </Row>
      )}
      onSelect={onSelect}
      isFirstLoad={isFirstLoad}
      emptyText={calendars?.accounts.length === 0 ? <NoCalendar /> : t`No events found`}
    />
  )
}

function NoCalendar() {
  const { t } = useLingui()
  return (
    <Column align="center" gap="md">
      <Text variant="body3" color="textTertiary">{t`No calendar connected`}</Text>
      <IntegrationCategoryConnectButton category="calendar" variant="outline" size="sm" />
    </Column>
  )
}
