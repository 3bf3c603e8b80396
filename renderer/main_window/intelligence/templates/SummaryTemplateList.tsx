/*
 * Draws the list of summary templates, with one row for each and a button in it to open it. During
 * a search the templates form a single group without a heading; otherwise they are divided into
 * the user's own, those of others in the workspace and the recommended ones by category. The owner
 * does the searching and holds the selection, and this code just arranges what it is given. Arrow
 * keys and the like are left to `moveAmongItems`, which listens on the column around the rows.
 */
import { memo, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Id, SummaryTemplate } from '~/api/index.ts'
import { ClearFiltersFooter } from '~/ui/clear-filters-footer/ClearFiltersFooter.tsx'
import { moveAmongItems } from '~/ui/focus/moveAmongItems.ts'
import { Item } from '~/ui/item/Item.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { useSession } from '../../core/session/session.ts'
import { groupTemplatesByCategory } from './summaryTemplateForm.ts'
import { SUMMARY_TEMPLATE_CATEGORY_LABELS } from './summaryTemplateVocabulary.ts'

export interface SummaryTemplateListProps {
  /**
   * Expected to be narrowed by the search already, since nothing here looks at the search text.
   */
  templates: readonly SummaryTemplate[]
  /**
   * Chooses the flat layout and the wording for an empty result. The row for a new template isn't
   * drawn in that layout.
   */
  isSearching: boolean
  activeTemplateId: Id | null
  /**
   * Adds a selected row that has no template behind it yet, and takes the highlight from the
   * others even if `activeTemplateId` still matches one of them.
   */
  isShowingNewTemplate: boolean
  onSelectTemplate: (templateId: Id) => void
  /**
   * Used when a search finds nothing: above zero, a way to clear the filters is offered there.
   */
  activeFilterCount?: number
  onClearFilters: () => void
}

/**
 * Skips a render while its props are the same by identity, so the owner gains from it only with a
 * stable `templates` array and stable callbacks.
 */
export const SummaryTemplateList = memo(function SummaryTemplateList({
  templates,
  isSearching,
  activeTemplateId,
  isShowingNewTemplate,
  onSelectTemplate,
  activeFilterCount = 0,
  onClearFilters,
}: SummaryTemplateListProps) {
  const { t } = useLingui()
  const { session } = useSession()
  // Hands `onSelectTemplate` to each row as it is. A new closure for each row would change a prop
  // on every render and defeat the row's `memo`.
  const rowsOf = (shown: readonly SummaryTemplate[]) =>
    shown.map((template) => (
      <SummaryTemplateRow
        key={template.id}
        template={template}
        active={!isShowingNewTemplate && template.id === activeTemplateId}
        onSelect={onSelectTemplate}
      />
    ))

  if (isSearching) {
    if (templates.length > 0) {
      return (
        <Column onKeyDown={moveAmongItems}>
          <SummaryTemplateGroup>{rowsOf(templates)}</SummaryTemplateGroup>
        </Column>
      )
    }
    return (
      <EmptyBlock title={t`No templates found`} note={t`Try a different search.`}>
        {activeFilterCount > 0 && <ClearFiltersFooter compact count={activeFilterCount} onClear={onClearFilters} />}
      </EmptyBlock>
    )
  }
  // A new template counts as content: with an empty list, it still gets the group "My templates"
  // to itself.
  if (templates.length === 0 && !isShowingNewTemplate) {
    return (
      <EmptyBlock
        title={t`No templates`}
        note={t`Create a template to customize how meeting summaries are structured.`}
      />
    )
  }

  // Recommended templates are set aside before the author is looked at, so one that the user wrote
  // isn't listed twice. Of six templates, two recommended and one of the rest by the user, `own`
  // gets one, `others` three, and two go on to the categories.
  const written = templates.filter(({ is_recommended }) => !is_recommended)
  const own = written.filter(({ user_id }) => user_id === session.user.id)
  const others = written.filter(({ user_id }) => user_id !== session.user.id)
  // A group can lack a category, in which case it is headed "More templates".
  const recommended = groupTemplatesByCategory(templates.filter(({ is_recommended }) => is_recommended))
  return (
    <Column gap="xl" onKeyDown={moveAmongItems}>
      {(isShowingNewTemplate || own.length > 0) && (
        <SummaryTemplateGroup label={t`My templates`}>
          {isShowingNewTemplate && (
            <Item size="lg" selected>
              <ItemContent>
                <ItemTitle>{t`New template`}</ItemTitle>
              </ItemContent>
            </Item>
          )}
          {rowsOf(own)}
        </SummaryTemplateGroup>
      )}
      {others.length > 0 && (
        <SummaryTemplateGroup label={t`Workspace templates`}>{rowsOf(others)}</SummaryTemplateGroup>
      )}
      {recommended.map(({ category, templates: shown }) => (
        <SummaryTemplateGroup
          key={category}
          label={category ? t(SUMMARY_TEMPLATE_CATEGORY_LABELS[category]) : t`More templates`}
        >
          {rowsOf(shown)}
        </SummaryTemplateGroup>
      ))}
    </Column>
  )
})

/**
 * The label serves as the visible heading and as the name of the section for assistive technology.
 * Without one, the section is a plain wrapper around its list.
 */
export function SummaryTemplateGroup({ label, children }: { label?: string; children: ReactNode }) {
  return (
    <section aria-label={label}>
      {label && (
        <Text as="h2" variant="overline" color="textTertiary" style={styles.label}>
          {label}
        </Text>
      )}
      <Column role="list" gap="half">
        {children}
      </Column>
    </section>
  )
}

interface SummaryTemplateRowProps {
  template: SummaryTemplate
  active: boolean
  onSelect: (templateId: Id) => void
}

/**
 * The wrapper is the list item because the row itself is a button, and one element can't have both
 * roles. `active || undefined` leaves `aria-current` out of inactive rows instead of writing
 * "false" there.
 */
const SummaryTemplateRow = memo(function SummaryTemplateRow({ template, active, onSelect }: SummaryTemplateRowProps) {
  return (
    <div role="listitem">
      <Item
        role="button"
        size="lg"
        selected={active}
        aria-current={active || undefined}
        render={<button type="button" onClick={() => onSelect(template.id)} />}
      >
        <ItemContent>
          <ItemTitle numberOfLines={1}>{template.title}</ItemTitle>
          <ItemDescription numberOfLines={1}>{template.user.name}</ItemDescription>
        </ItemContent>
      </Item>
    </div>
  )
})

/**
 * Its children come below the note, such as the offer to clear the filters.
 */
const EmptyBlock = ({ title, note, children }: { title: string; note: string; children?: ReactNode }) => (
  <Column align="center" gap="xs" paddingBlock="xl3" paddingInline="md">
    <Text variant="label2" color="textPrimary">
      {title}
    </Text>
    <Text variant="body3" color="textTertiary" align="center">
      {note}
    </Text>
    {children}
  </Column>
)

const styles = stylex.create({
  label: { display: 'block', marginBlock: 0, paddingBlock: spacing.xs, paddingInline: spacing.lg },
})
