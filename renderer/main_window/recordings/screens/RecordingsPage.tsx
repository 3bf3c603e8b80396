/*
 * Lays out the recordings list page: a title with the new-recording menu, a toolbar to narrow and
 * sort, and the list itself. One filter state is created at the top and handed to both toolbar and
 * list, so a change in the toolbar reaches the list's query through the parent.
 */
import { useLingui } from '@lingui/react/macro'
import {
  AppLayoutToolbar,
  AppLayoutToolbarLeading,
  AppLayoutToolbarTrailing,
} from '~/ui/app-layout/AppLayoutHeader.tsx'
import { FilterMenu } from '~/ui/filter-menu/FilterMenu.tsx'
import { SortMenu } from '~/ui/sort-menu/SortMenu.tsx'
import { Tab, Tabs, TabsList } from '~/ui/tabs/Tabs.tsx'
import { AppPage } from '../../core/page/AppPage.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { NewRecordingMenu } from '../NewRecordingMenu.tsx'
import {
  RECORDING_LIST_SCOPE_LABELS,
  RECORDING_LIST_SCOPES,
  RECORDING_SORT_FIELD_LABELS,
  RECORDING_SORT_FIELDS,
} from '../recordingVocabulary.ts'
import { RecordingFilterFields } from '../fields/RecordingFilterFields.tsx'
import { RecordingsListBody } from './RecordingsListBody.tsx'
import { useRecordingListFilters, type RecordingListFilters } from './useRecordingListFilters.ts'

function RecordingsPage() {
  const { t } = useLingui()
  // Called once, here. The toolbar and the body both take this object as a prop, so they can't
  // drift apart.
  const filters = useRecordingListFilters()
  return (
    <AppPage title={t`Recordings`} actions={<NewRecordingMenu />} toolbar={<RecordingsToolbar filters={filters} />}>
      <RecordingsListBody filters={filters} />
    </AppPage>
  )
}

/**
 * Each control reads its value from `filters` and writes back through a setter there; the toolbar
 * holds no state. The owner field is offered only in the 'shared_with_me' scope.
 */
function RecordingsToolbar({ filters }: { filters: RecordingListFilters }) {
  const { t } = useLingui()
  const workspace = useWorkspace()
  // The scope labels are message descriptors and are translated here with `t`, while SortMenu is
  // given its labels as they are.
  return (
    <AppLayoutToolbar>
      <AppLayoutToolbarLeading>
        <Tabs value={filters.scope} onValueChange={filters.setScope}>
          <TabsList appearance="pill">
            {RECORDING_LIST_SCOPES.map((scope) => (
              <Tab key={scope} value={scope}>
                {t(RECORDING_LIST_SCOPE_LABELS[scope])}
              </Tab>
            ))}
          </TabsList>
        </Tabs>
      </AppLayoutToolbarLeading>
      <AppLayoutToolbarTrailing>
        <FilterMenu activeCount={filters.activeFilterCount} onClearAll={filters.clearFilters}>
          <RecordingFilterFields
            workspaceId={workspace.id}
            filters={filters}
            withOwner={filters.scope === 'shared_with_me'}
          />
        </FilterMenu>
        <SortMenu
          options={RECORDING_SORT_FIELDS}
          labelMsgs={RECORDING_SORT_FIELD_LABELS}
          defaultDirection="desc"
          value={filters.sort}
          onValueChange={filters.setSort}
        />
      </AppLayoutToolbarTrailing>
    </AppLayoutToolbar>
  )
}

export { RecordingsPage as component }
