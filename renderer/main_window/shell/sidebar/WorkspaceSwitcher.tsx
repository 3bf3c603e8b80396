import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { SidebarHeaderButton } from '~/ui/sidebar/SidebarHeaderButton.tsx'
import { useWorkspace } from '../../core/session/session.ts'

/** Names the workspace in view. It gets a menu once there is one to open. */
export function WorkspaceSwitcher() {
  const { name } = useWorkspace()
  return (
    <SidebarHeaderButton
      render={<div role="group" />}
      leading={<Avatar size="sm" shape="rounded" name={name} autoColor />}
      title={name}
    />
  )
}
