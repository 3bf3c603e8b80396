/*
 * Gives approved workspaces, invites and discoveries the same row: avatar, name, a description and
 * the actions passed as children.
 */
import type { ReactNode } from 'react'
import type { WorkspaceReference } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { Item } from '~/ui/item/Item.tsx'
import { ItemActions } from '~/ui/item/ItemActions.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'

interface WorkspaceCardProps {
  workspace: WorkspaceReference
  description: ReactNode
  /** What the user can answer. */
  children: ReactNode
}

/**
 * The listitem role needs a parent with the list role, which the join page sets on its column. The
 * avatar gets its color from the component, not from the workspace.
 */
export const WorkspaceCard = ({ workspace, description, children }: WorkspaceCardProps) => (
  <Item variant="card" role="listitem">
    <Avatar size="md" shape="rounded" name={workspace.name} autoColor />
    <ItemContent>
      <ItemTitle>{workspace.name}</ItemTitle>
      <ItemDescription>{description}</ItemDescription>
    </ItemContent>
    <ItemActions>{children}</ItemActions>
  </Item>
)
