/*
 * Draws the pane for finding a template: a button for a new one, a search field with filters, and
 * the results. It keeps no state: the search and the selection come from the manager, which needs
 * them for the editor too. Results take precedence over an error, and an error over the loading
 * state, so templates that are there stay visible when an error comes along.
 */
import { useLingui } from '@lingui/react/macro'
import { MagnifyingGlassIcon } from '@phosphor-icons/react/MagnifyingGlass'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import * as stylex from '@stylexjs/stylex'
import { ClearFiltersFooter } from '~/ui/clear-filters-footer/ClearFiltersFooter.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { FilterMenu, FilterMenuField } from '~/ui/filter-menu/FilterMenu.tsx'
import { Item } from '~/ui/item/Item.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { colors, spacing } from '~/ui/tokens.stylex'
import { AppLanguageSelect } from '../../core/locale/AppLanguageSelect.tsx'
import { SummaryTemplateCategorySelect } from './SummaryTemplateCategorySelect.tsx'
import { SummaryTemplateList } from './SummaryTemplateList.tsx'
import type { useTemplateSearch } from './useTemplateSearch.ts'
import type { useTemplateSelection } from './useTemplateSelection.ts'

interface TemplateListPaneProps {
  /**
   * Both types are taken from the hooks, so a change to what a hook returns shows up here as a
   * type error.
   */
  search: ReturnType<typeof useTemplateSearch>
  selection: ReturnType<typeof useTemplateSelection>
}

export function TemplateListPane({ search, selection }: TemplateListPaneProps) {
  const { t } = useLingui()
  // `text` is what stands in the field and decides whether the filter menu is there; `isSearching`
  // decides how the results are presented.
  const { text, isSearching, filterCount, clearFilters, list } = search
  // An empty array still counts as loaded: the list is rendered and can say that nothing was
  // found, while missing `items` lead to the error or loading state.
  const { items, error, hasMore, loadingMore, loadMore } = list
  // Filters concern the results only during a search. With two set and no search, this is 0, and
  // neither the list nor the footer offers to clear them. With two set during a search that finds
  // nothing, the list is told of 2, but the footer stays away. The menu itself gets the plain
  // `filterCount`.
  const shownFilterCount = isSearching ? filterCount : 0
  // Names the field for screen readers and fills it while empty. The field also reports itself
  // busy until `isFound`, so one can tell old results from the ones asked for.
  const searchLabel = t`Search templates`
  return (
    <div {...stylex.props(styles.pane)}>
      <div {...stylex.props(styles.head)}>
        <Item
          role="button"
          size="lg"
          selected={selection.isShowingNewTemplate}
          render={<button type="button" onClick={selection.createNew} />}
        >
          <PlusIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />
          <ItemContent>
            <ItemTitle>{t`New template`}</ItemTitle>
          </ItemContent>
        </Item>
        <TextInput
          type="search"
          aria-busy={!search.isFound}
          clearable
          size="sm"
          Icon={MagnifyingGlassIcon}
          aria-label={searchLabel}
          placeholder={searchLabel}
          value={text}
          onValueChange={search.setText}
        />
        {text !== '' && (
          <Row>
            <FilterMenu activeCount={filterCount} onClearAll={clearFilters}>
              <FilterMenuField label={t`Language`}>
                <AppLanguageSelect intent="filter" value={search.language} onValueChange={search.setLanguage} />
              </FilterMenuField>
              <FilterMenuField label={t`Category`}>
                <SummaryTemplateCategorySelect value={search.category} onValueChange={search.setCategory} />
              </FilterMenuField>
            </FilterMenu>
          </Row>
        )}
      </div>
      <ScrollArea style={styles.list}>
        {items ? (
          <>
            <SummaryTemplateList
              templates={items}
              isSearching={isSearching}
              activeTemplateId={selection.templateId}
              isShowingNewTemplate={selection.isShowingNewTemplate}
              onSelectTemplate={selection.select}
              activeFilterCount={shownFilterCount}
              onClearFilters={clearFilters}
            />
            <LoadMore size="sm" hasMore={hasMore} loading={loadingMore} onLoadMore={loadMore} />
            {items.length > 0 && shownFilterCount > 0 && (
              <ClearFiltersFooter count={shownFilterCount} onClear={clearFilters} />
            )}
          </>
        ) : error ? (
          <LoadErrorState title={t`Couldn't load templates`} error={error} />
        ) : (
          <LoadingState label={t`Loading templates`} />
        )}
      </ScrollArea>
    </div>
  )
}

/**
 * These conditions refer to the sized container that the manager puts around the pane, and have to
 * match the ones there.
 */
const SIDE_BY_SIDE = '@container (min-width: 640px)'
/**
 * A container of 600 by 400 pixels is stacked and low; at 600 by 500 it is only stacked, and the
 * pane takes 40% of the height.
 */
const LOW = '@container (max-width: 639px) and (max-height: 480px)'

/**
 * Stacked, the pane is divided from the editor by a bottom border; side by side it is 280 wide
 * with a border at its inline end, which follows the reading direction. The list fills what the
 * head leaves over. In a low container the pane has no height of its own to share out, so the list
 * starts from 160 instead of 0.
 */
const styles = stylex.create({
  pane: {
    display: 'flex',
    flexDirection: 'column',
    flexShrink: 0,
    width: { default: 'auto', [SIDE_BY_SIDE]: 280 },
    height: { default: '40%', [SIDE_BY_SIDE]: 'auto', [LOW]: 'auto' },
    minHeight: 0,
    borderColor: colors.borderSubtle,
    borderStyle: 'solid',
    borderWidth: 0,
    borderInlineEndWidth: { default: 0, [SIDE_BY_SIDE]: 1 },
    borderBottomWidth: { default: 1, [SIDE_BY_SIDE]: 0 },
  },
  head: { display: 'flex', flexDirection: 'column', flexShrink: 0, gap: spacing.md, padding: spacing.md },
  list: { flexGrow: 1, flexBasis: { default: 0, [LOW]: 160 }, paddingInline: spacing.md, paddingBottom: spacing.md },
})
