/*
 * Draws the sidebar header with the current workspace's name and a menu to go elsewhere. The
 * trigger reads the session, while the rows come from the workspaces query, so the header doesn't
 * wait for the list. Switching is plain navigation to a workspace's url key; no state is set here.
 */
import { useLingui } from '@lingui/react/macro'
import { CaretUpDownIcon } from '@phosphor-icons/react/CaretUpDown'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { SignOutIcon } from '@phosphor-icons/react/SignOut'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '~/ui/menu/DropdownMenu.tsx'
import { iconSlots } from '~/ui/scales.ts'
import { SidebarHeaderButton } from '~/ui/sidebar/SidebarHeaderButton.tsx'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { useWorkspaces } from '../../workspaces/workspaceQueries.ts'
import { useFrameDialogs } from '../FrameDialogs.tsx'

/**
 * Shared by the trigger and the rows, so a workspace has the same look in both.
 */
const WorkspaceAvatar = ({ name }: { name: string }) => <Avatar size="sm" shape="rounded" name={name} autoColor />

/** Names the workspace in view, and leads to the others. */
export function WorkspaceSwitcher() {
  const { t } = useLingui()
  const current = useWorkspace()
  // Until the list has loaded, the menu holds the current workspace alone instead of being empty.
  // The default covers only undefined: a loaded but empty list stays empty.
  const { data: workspaces = [current] } = useWorkspaces()
  const { leaveWorkspace } = useFrameDialogs()
  // Rows are keyed by id, as two workspaces may share a name. Joining or creating is a link like
  // the rows, but leaving is a click handler from the frame's dialogs.
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        render={
          <SidebarHeaderButton
            leading={<WorkspaceAvatar name={current.name} />}
            title={current.name}
            TrailingIcon={CaretUpDownIcon}
          />
        }
      />
      <DropdownMenuContent align="start" style={iconSlots}>
        {workspaces.map((workspace) => (
          <DropdownMenuItem
            key={workspace.id}
            leading={<WorkspaceAvatar name={workspace.name} />}
            render={<AppLink href={`/${workspace.url_key}`} />}
          >
            {workspace.name}
          </DropdownMenuItem>
        ))}
        <DropdownMenuSeparator />
        <DropdownMenuItem Icon={PlusIcon} render={<AppLink href="/join" />}>
          {t`Join or create a workspace`}
        </DropdownMenuItem>
        <DropdownMenuSeparator />
        <DropdownMenuItem Icon={SignOutIcon} onClick={leaveWorkspace}>
          {t`Leave workspace…`}
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
