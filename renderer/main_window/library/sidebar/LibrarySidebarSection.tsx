/*
 * Draws one section of the sidebar's library as a group that folds, with its actions in the header
 * and its top level inside. The exported component reads the open state from the place context and
 * gives the memoized `SectionGroup` a plain boolean, so a navigation that leaves it unchanged
 * doesn't redraw the group. Opening by click or by a held drag goes back through `setExpanded`
 * under the section's name.
 */
import { memo } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowSquareOutIcon } from '@phosphor-icons/react/ArrowSquareOut'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { DndListDropTarget } from '~/ui/dnd-list/DndListDropTarget.tsx'
import { SidebarCollapsibleGroup } from '~/ui/sidebar/SidebarCollapsibleGroup.tsx'
import { SidebarGroupAction } from '~/ui/sidebar/SidebarGroup.tsx'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { libraryPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { LIBRARY_SECTION_LABELS, type LibrarySection } from '../../core/vocabulary/labels.ts'
import { useLibraryPlace, useLibrarySidebar } from './LibrarySidebarContext.ts'
import { LibrarySidebarLevel } from './LibrarySidebarLevel.tsx'

/**
 * The context is read out here on purpose: read inside `SectionGroup`, it would redraw the group
 * on each change of place in spite of `memo`.
 */
export const LibrarySidebarSection = ({ section }: { section: LibrarySection }) => (
  <SectionGroup section={section} open={useLibraryPlace().isExpanded(section)} />
)

const SectionGroup = memo(function SectionGroup({ section, open }: { section: LibrarySection; open: boolean }) {
  const { t } = useLingui()
  const { setExpanded } = useLibrarySidebar()
  const name = t(LIBRARY_SECTION_LABELS[section])
  // The header of `shared` is no drop target and has no button for a new doc. For the other
  // sections, a drag held over the header opens the group, so that its rows can be reached as
  // targets. The held drag passes `true` instead of toggling, so it can't close a group that is
  // already open.
  return (
    <SidebarCollapsibleGroup
      label={name}
      open={open}
      onOpenChange={(next) => setExpanded(section, next)}
      headerRender={
        section === 'shared' ? undefined : (
          <DndListDropTarget groupId={section} onDropHold={() => setExpanded(section, true)} />
        )
      }
      action={
        <>
          <OpenSectionInLibraryButton section={section} name={name} />
          {section !== 'shared' && <NewDocInSectionButton section={section} name={name} />}
        </>
      }
    >
      <LibrarySidebarLevel section={section} />
    </SidebarCollapsibleGroup>
  )
})

/**
 * The link's label names the section, as several sections have the same button, while the tooltip
 * can stay short beside the header.
 */
function OpenSectionInLibraryButton({ section, name }: { section: LibrarySection; name: string }) {
  const { t } = useLingui()
  const href = libraryPath(useWorkspace().url_key, section)
  return (
    <TooltipRoot>
      <TooltipTrigger
        render={
          <SidebarGroupAction
            Icon={ArrowSquareOutIcon}
            aria-label={t`Open ${name} in Library`}
            render={<AppLink href={href} />}
          />
        }
      />
      <TooltipPopup>{t`Open in Library`}</TooltipPopup>
    </TooltipRoot>
  )
}

/**
 * The type leaves out `shared`, so `section` can serve directly as the `type` of the new doc's
 * location. A caller has to rule out `shared` first, as `SectionGroup` does.
 */
function NewDocInSectionButton({ section, name }: { section: Exclude<LibrarySection, 'shared'>; name: string }) {
  const { t } = useLingui()
  const { creating, createDoc } = useLibrarySidebar()
  const label = t`New doc in ${name}`
  return (
    <TooltipRoot>
      <TooltipTrigger
        render={
          <SidebarGroupAction
            Icon={PlusIcon}
            aria-label={label}
            aria-disabled={creating || undefined}
            // A double click makes one doc.
            onClick={({ detail }) => detail < 2 && createDoc({ type: section })}
          />
        }
      />
      <TooltipPopup>{label}</TooltipPopup>
    </TooltipRoot>
  )
}
