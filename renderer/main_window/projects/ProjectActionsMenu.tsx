/*
 * Offers the same project actions from a button menu and from a context menu. Both wrappers hand a
 * render function to their menu, and ProjectActions uses it to place the items, with the delete
 * dialog beside them. An action added to useProjectActionItems thus shows up in both.
 */
import type { ReactElement } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Project } from '~/api/index.ts'
import { ActionContextMenu, ActionMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import { DeleteProjectDialog } from './DeleteProjectDialog.tsx'
import { useProjectActionItems } from './useProjectActionItems.ts'

export interface ProjectActionsMenuProps {
  project: Project
  /** Beside the name of the project's own page. */
  pageName?: string
  onDeleted?: () => void
}

export function ProjectActionsMenu({ project, pageName, onDeleted }: ProjectActionsMenuProps) {
  const { t } = useLingui()
  // Exactly one of `label` and `name` is passed on. The test is for undefined, so an empty page
  // name still counts as a name.
  const label = pageName === undefined ? { label: t`Project actions` } : { name: pageName }
  return <ActionMenu {...label} actions={(menu) => <ProjectActions {...{ project, menu, onDeleted }} />} />
}

export interface ProjectContextMenuProps {
  project: Project
  /** The row or card. It has to pass its event handlers on to its element. */
  children: ReactElement
  onDeleted?: () => void
}

/** Opens the project's actions at the pointer. */
export const ProjectContextMenu = ({ project, children, onDeleted }: ProjectContextMenuProps) => (
  <ActionContextMenu actions={(menu) => <ProjectActions {...{ project, menu, onDeleted }} />}>
    {children}
  </ActionContextMenu>
)

interface ProjectActionsProps {
  project: Project
  /**
   * Turns the items into the content of whichever menu is open, so ProjectActions needn't know
   * which one it serves.
   */
  menu: RenderMenu
  /**
   * Required though it may be undefined, so a wrapper that forgets to pass it on is a type error.
   */
  onDeleted: (() => void) | undefined
}

function ProjectActions({ project, menu, onDeleted }: ProjectActionsProps) {
  // The open state comes from the same hook as the items, so an item can open the dialog that is
  // rendered here. The dialog stands beside the menu's output and not among the items.
  const { items, deleteDialogOpen, setDeleteDialogOpen } = useProjectActionItems(project)
  return (
    <>
      {menu(items)}
      <DeleteProjectDialog
        project={project}
        open={deleteDialogOpen}
        onOpenChange={setDeleteDialogOpen}
        onDeleted={onDeleted}
      />
    </>
  )
}
