/*
 * Shows avatars of the people viewing a document, sorted by name, and draws nothing when the user
 * is alone.
 */
import type { FileViewer } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { AvatarGroup, AvatarOverflow } from '~/ui/avatar/AvatarGroup.tsx'
import { Tooltip } from '~/ui/tooltip/Tooltip.tsx'
import { useSession } from '../../core/session/session.ts'

const VIEWER_AVATAR_LIMIT = 4

/** The others who have the document open. */
export function DocViewers({ viewers }: { viewers: readonly FileViewer[] }) {
  const { user } = useSession().session
  // Compared by user id, so the user's own other windows don't count as company.
  const others = viewers.filter(({ id }) => id !== user.id).toSorted((a, b) => a.name.localeCompare(b.name))
  // With six others, four get an avatar and the last two become "+2", their names joined in its
  // tooltip.
  const more = others.slice(VIEWER_AVATAR_LIMIT)
  if (others.length === 0) return null
  return (
    <AvatarGroup size="sm">
      {others.slice(0, VIEWER_AVATAR_LIMIT).map(({ id, name, avatar_url }) => (
        <Tooltip key={id} content={name}>
          <Avatar name={name} src={avatar_url} autoColor />
        </Tooltip>
      ))}
      {more.length > 0 && (
        <Tooltip content={more.map(({ name }) => name).join(', ')}>
          <AvatarOverflow>+{more.length}</AvatarOverflow>
        </Tooltip>
      )}
    </AvatarGroup>
  )
}
