/*
 * Shows a template's sections as rows that can be rewritten, dragged, removed and added to. The
 * parent owns the array: an edit builds a new one from `sections` and hands it up. Typing goes
 * through `onSectionsChange`, a drop or a removal through `onSectionsCommit`. For a new section
 * the parent is asked to append one, and its title then gets the focus.
 */
import { useRef } from 'react'
import { flushSync } from 'react-dom'
import { useLingui } from '@lingui/react/macro'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { DndList } from '~/ui/dnd-list/DndList.tsx'
import { DndListContainer } from '~/ui/dnd-list/DndListContainer.tsx'
import { DndListItem } from '~/ui/dnd-list/DndListItem.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { reorderSections } from './reorderSections.ts'
import type { SummaryTemplateFormSection } from './summaryTemplateForm.ts'
import { SummaryTemplateSectionRow } from './SummaryTemplateSectionRow.tsx'

export interface SummaryTemplateSectionsEditorProps {
  /**
   * The ids are React keys and drag ids at once, so they must be unique and stay the same while a
   * section is edited.
   */
  sections: readonly SummaryTemplateFormSection[]
  disabled: boolean
  /** While somebody types. */
  onSectionsChange: (sections: SummaryTemplateFormSection[]) => void
  /** What is to be saved at once. */
  onSectionsCommit: (sections: SummaryTemplateFormSection[]) => void
  /**
   * Has to put the new section last, and update state before it returns: the last row is focused
   * right afterwards.
   */
  onAddSection: () => void
  onSectionBlur: () => void
}

const LIST_ID = 'template-sections'

export function SummaryTemplateSectionsEditor({
  sections,
  disabled,
  onSectionsChange,
  onSectionsCommit,
  onAddSection,
  onSectionBlur,
}: SummaryTemplateSectionsEditorProps) {
  const { t } = useLingui()
  // The changes are spread last, so `{ title }` replaces the title and keeps the section's id and
  // prompt. Other sections are passed on as the same objects.
  const changeSection = (id: string, changes: Partial<SummaryTemplateFormSection>) =>
    onSectionsChange(sections.map((section) => (section.id === id ? { ...section, ...changes } : section)))
  const list = useRef<HTMLDivElement>(null)
  const addSection = () => {
    // Without `flushSync` React would render the new row only after this handler, and the line
    // below would focus the section that was last before.
    flushSync(onAddSection)
    // `:scope >` looks at the direct children of the list only. Within the last row the title
    // comes before the prompt, so the first match is the title.
    list.current?.querySelector<HTMLElement>(':scope > :last-child input')?.focus()
  }
  return (
    <>
      {/* The list leaves an element behind its last one, except during a drag: the page would jump by a gap. */}
      <div>
        <DndList<SummaryTemplateFormSection>
          getItemId={({ id }) => id}
          canDrag={() => !disabled}
          onDrop={(drop) => {
            // The result is undefined when the section lands where it already was or a neighbour
            // is unknown; nothing is saved then.
            const reordered = reorderSections(sections, drop)
            if (reordered) onSectionsCommit(reordered)
          }}
          renderOverlay={(section) => <SummaryTemplateSectionRow section={section} disabled={disabled} overlay />}
        >
          <DndListContainer ref={list} containerId={LIST_ID} groupId={LIST_ID} items={sections} style={styles.list}>
            {sections.map((section) => (
              <DndListItem key={section.id} item={section} dragHandle>
                <SummaryTemplateSectionRow
                  section={section}
                  disabled={disabled}
                  onTitleChange={(title) => changeSection(section.id, { title })}
                  onPromptChange={(prompt) => changeSection(section.id, { prompt })}
                  onRemove={() => onSectionsCommit(sections.filter((other) => other !== section))}
                  onBlur={onSectionBlur}
                />
              </DndListItem>
            ))}
          </DndListContainer>
        </DndList>
      </div>
      {!disabled && (
        <Button variant="ghost" size="sm" Icon={PlusIcon} onClick={addSection} style={styles.add}>
          {t`Add section`}
        </Button>
      )}
    </>
  )
}

const styles = stylex.create({
  list: { display: 'flex', flexDirection: 'column', gap: spacing.md },
  add: { alignSelf: 'flex-start' },
})
