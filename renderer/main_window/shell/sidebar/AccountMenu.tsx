import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { SidebarHeaderButton } from '~/ui/sidebar/SidebarHeaderButton.tsx'
import { useSession } from '../../core/session/session.ts'

/** Names who is signed in. It gets a menu once there is one to open. */
export function AccountMenu() {
  const { name, email, avatar_url } = useSession().session.user
  return (
    <SidebarHeaderButton
      render={<div role="group" />}
      leading={<Avatar size="sm" name={name} src={avatar_url} />}
      title={name}
      description={email}
    />
  )
}
