/*
 * Draws the link to all projects and, below it, a collapsible list of the user's favorites. The
 * query decides between two forms: with favorites, or while they are loading, there is a toggle
 * and a panel; otherwise only the link is left. The link therefore works whatever becomes of the
 * query.
 */
import { useId, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { CaretRightIcon } from '@phosphor-icons/react/CaretRight'
import * as stylex from '@stylexjs/stylex'
import type { Project } from '~/api/index.ts'
import { Collapsible, CollapsiblePanel } from '~/ui/collapsible/Collapsible.tsx'
import { SidebarMenuAction, SidebarMenuItem, SidebarMenuSub, SidebarMenuSubItem } from '~/ui/sidebar/SidebarMenu.tsx'
import { SidebarMenuButton, SidebarMenuSubButton } from '~/ui/sidebar/SidebarMenuButton.tsx'
import { sidebarSizes } from '~/ui/sidebar/sidebar.stylex'
import { Skeleton } from '~/ui/skeleton/Skeleton.tsx'
import { colors, spacing } from '~/ui/tokens.stylex'
import { projectPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { ACCESSORY_KIND_ICONS, AccessoryGlyph } from '../../entities/AccessoryGlyph.tsx'
import { useProjectsQuery } from '../../projects/projectQueries.ts'
import { useIsActive } from '../../core/navigation/useIsActive.ts'

/**
 * As many favorites as one page brings; this component asks for no further page.
 */
const FAVORITE_PROJECTS_PAGE_SIZE = 50

/** The way to all projects, with the user's favorites below it. */
export function FavoriteProjectsNav() {
  const { t } = useLingui()
  const workspace = useWorkspace()
  const { data, isPending } = useProjectsQuery(workspace.id, {
    is_favorite: true,
    page_size: FAVORITE_PROJECTS_PAGE_SIZE,
  })
  // Kept only while the component is mounted, so the list starts open again after a new mount.
  const [open, setOpen] = useState(true)
  const panelId = useId()
  // Filtered once more although the query asks for favorites, so a project in the answer whose
  // is_favorite is false isn't listed. Stays undefined until there is data, which tells loading
  // from an empty list.
  const favorites = data?.pages.flatMap(({ items }) => items).filter(({ is_favorite }) => is_favorite)

  // Covers both an empty answer, with a length of 0, and a failed one, where favorites is
  // undefined but nothing is pending.
  if (!isPending && !favorites?.length) {
    return (
      <SidebarMenuItem>
        <AllProjects />
      </SidebarMenuItem>
    )
  }
  // Reached with at least one favorite or while the first answer is awaited; in the second case ??
  // puts the skeleton in place of the list.
  return (
    <SidebarMenuItem>
      <AllProjects />
      <SidebarMenuAction
        alwaysVisible
        Icon={open ? CaretDownIcon : CaretRightIcon}
        aria-label={t`Toggle favorite projects`}
        aria-expanded={open}
        aria-controls={panelId}
        onClick={() => setOpen(!open)}
      />
      <Collapsible open={open}>
        <CollapsiblePanel flush id={panelId}>
          <SidebarMenuSub style={styles.list}>
            {favorites?.map((project) => <FavoriteProject key={project.id} project={project} />) ?? (
              <SidebarMenuSubItem>
                <Skeleton style={styles.loading} />
              </SidebarMenuSubItem>
            )}
          </SidebarMenuSub>
        </CollapsiblePanel>
      </Collapsible>
    </SidebarMenuItem>
  )
}

function AllProjects() {
  const { t } = useLingui()
  const href = `/${useWorkspace().url_key}/projects`
  return (
    <SidebarMenuButton
      Icon={ACCESSORY_KIND_ICONS.project}
      active={useIsActive({ href })}
      render={<AppLink href={href} />}
    >
      {t`Projects`}
    </SidebarMenuButton>
  )
}

/**
 * A component of its own, so that useIsActive runs once in each entry. Called inside the map
 * above, the number of hooks would change with the number of favorites.
 */
function FavoriteProject({ project }: { project: Project }) {
  const href = projectPath(project)
  return (
    <SidebarMenuSubItem>
      <SidebarMenuSubButton
        active={useIsActive({ href })}
        leading={<AccessoryGlyph accessory={project.accessory} variant="project" size="sm" />}
        render={<AppLink href={href} />}
      >
        {project.name}
      </SidebarMenuSubButton>
    </SidebarMenuSubItem>
  )
}

/**
 * The margins fill the skeleton up to the height of one nested row: in a row of 28px, say, 12px of
 * bar leave 8px above and 8px below. The 12px in the formula has to match the height, or the list
 * shifts when the first favorite replaces it.
 */
const styles = stylex.create({
  list: { marginTop: 1 },
  loading: {
    width: '70%',
    height: 12,
    marginBlock: `calc((${sidebarSizes.nestedRowHeight} - 12px) / 2)`,
    marginInline: spacing.md,
    backgroundColor: colors.bgActive,
  },
})
