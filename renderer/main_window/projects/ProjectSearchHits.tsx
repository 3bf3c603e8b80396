/*
 * Draws found projects as cards, each with a link to the project and a menu of actions. The list
 * takes the hits of a search and gives every row its highlighted snippet as the footer. A row
 * depends on the project alone, so it can also be used without a search, and the same project goes
 * to the menu button and the context menu around the card.
 */
import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Project, SearchHit } from '~/api/index.ts'
import { Item } from '~/ui/item/Item.tsx'
import { ItemActions } from '~/ui/item/ItemActions.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { ItemMedia } from '~/ui/item/ItemMedia.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { radii, shadows, spacing } from '~/ui/tokens.stylex'
import { projectPath } from '../core/links.ts'
import { AppLink } from '../core/navigation/AppLink.tsx'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'
import { SearchHighlightSnippet } from '../search/SearchHighlightSnippet.tsx'
import { ProjectActionsMenu, ProjectContextMenu } from './ProjectActionsMenu.tsx'

export type ProjectSearchHit = SearchHit<Project>

/** The rows of the projects that a search has found. */
export const ProjectSearchHits = ({ hits }: { hits: readonly ProjectSearchHit[] }) => (
  <ItemGroup>
    {hits.map(({ item, highlights }) => (
      <ProjectSearchRow key={item.id} project={item} footer={<SearchHighlightSnippet highlights={highlights} />} />
    ))}
  </ItemGroup>
)

export interface ProjectSearchRowProps {
  project: Project
  /**
   * Stands inside the link, below the description, so a click on it opens the project too.
   */
  footer?: ReactNode
}

export function ProjectSearchRow({ project, footer }: ProjectSearchRowProps) {
  // Missing parts take their separator with them: "Active" and "Ann" give "Active · Ann", the
  // status alone gives "Active", and neither gives an empty text, for which no description is
  // drawn.
  const description = [project.status?.name, project.lead?.name].filter(Boolean).join(' · ')
  return (
    <ProjectContextMenu project={project}>
      <Item variant="card" hoverable>
        <AppLink href={projectPath(project)} {...stylex.props(styles.link)}>
          <ItemMedia>
            <AccessoryGlyph accessory={project.accessory} variant="project" />
          </ItemMedia>
          <ItemContent>
            <ItemTitle>{project.name}</ItemTitle>
            {description && <ItemDescription>{description}</ItemDescription>}
            {footer}
          </ItemContent>
        </AppLink>
        <ItemActions>
          <ProjectActionsMenu project={project} />
        </ItemActions>
      </Item>
    </ProjectContextMenu>
  )
}

/**
 * The link fills the card up to the actions, and minWidth 0 lets it shrink below the width of a
 * long name. Focus is shown by the shadow; the transparent outline becomes visible in forced
 * colors modes, where shadows are dropped.
 */
const styles = stylex.create({
  link: {
    display: 'flex',
    alignItems: 'center',
    flexGrow: 1,
    gap: spacing.md,
    minWidth: 0,
    color: 'inherit',
    textDecorationLine: 'none',
    borderRadius: radii.md,
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
})
