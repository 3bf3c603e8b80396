/*
 * Draws a collapsible group for each section of the library, with a link to the section's page in
 * its heading. The body is the top level of the section's tree, which LibrarySidebarLevel loads
 * and continues downwards by itself. Key presses are handled once per section, on the menu around
 * all its rows, nested ones included, as they bubble up to it.
 */
import { useLingui } from '@lingui/react/macro'
import { ArrowSquareOutIcon } from '@phosphor-icons/react/ArrowSquareOut'
import { SidebarCollapsibleGroup } from '~/ui/sidebar/SidebarCollapsibleGroup.tsx'
import { SidebarGroupAction } from '~/ui/sidebar/SidebarGroup.tsx'
import { SidebarMenu } from '~/ui/sidebar/SidebarMenu.tsx'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { libraryPath } from '../core/links.ts'
import { AppLink } from '../core/navigation/AppLink.tsx'
import { useWorkspace } from '../core/session/session.ts'
import { LIBRARY_SECTION_LABELS, LIBRARY_SECTIONS, type LibrarySection } from '../core/vocabulary/labels.ts'
import { LibrarySidebarLevel } from './LibrarySidebarLevel.tsx'
import { moveBetweenRows } from './moveBetweenRows.ts'

/** The library as the sidebar shows it: its sections, each with a short tree of docs and recordings. */
export function LibrarySidebarTree() {
  return LIBRARY_SECTIONS.map((section) => <LibrarySidebarSection key={section} section={section} />)
}

function LibrarySidebarSection({ section }: { section: LibrarySection }) {
  const { t } = useLingui()
  // Used twice: for the link in the heading and for the entry that leads to all items when the
  // list is cut.
  const href = libraryPath(useWorkspace().url_key, section)
  // The labels are translated here, on render, so that they follow the current language.
  const name = t(LIBRARY_SECTION_LABELS[section])
  return (
    <SidebarCollapsibleGroup
      label={name}
      action={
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
      }
    >
      <SidebarMenu onKeyDown={moveBetweenRows}>
        <LibrarySidebarLevel level={{ section }} allHref={href} />
      </SidebarMenu>
    </SidebarCollapsibleGroup>
  )
}
