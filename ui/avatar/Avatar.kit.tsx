/*
 * Shows avatars in every size, in every colour and in overlapping groups. The sizes and names are
 * shared lists, so the rows can be compared with each other.
 */
import type { Stories } from '../kit/stories.ts'
import { Row } from '../layout/Row.tsx'
import { Avatar } from './Avatar.tsx'
import { AvatarGroup, AvatarOverflow } from './AvatarGroup.tsx'
import { avatarColorStyles, type AvatarColor } from './color.ts'

/**
 * The SVG is encoded because a bare `#` in its colours would end the data address and start a
 * fragment.
 */
const PICTURE = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64"><rect width="64" height="64" fill="#6488d9"/><circle cx="32" cy="26" r="11" fill="#fff"/><circle cx="32" cy="62" r="22" fill="#fff"/></svg>')}`
const SIZES = ['sm', 'md', 'lg', 'xl', 'xl2'] as const
/**
 * Chosen to try accented letters and an emoji made of several code points, which has to stay whole
 * as an initial.
 */
const NAMES = ['Mai Lan', 'Đặng Thu', 'Otto', '👩‍🚀 Ada']

export const stories: Stories = {
  Sizes: () => (
    <Row gap="md" align="center" wrap>
      {SIZES.map((size) => (
        <Row key={size} gap="xs" align="center">
          <Avatar size={size} name="Mai Lan" src={PICTURE} />
          <Avatar size={size} name="Mai Lan" autoColor />
          <Avatar size={size} name="Acme" shape="rounded" autoColor />
        </Row>
      ))}
    </Row>
  ),
  // The colours come from the style map, so a new one appears here by itself. The last two show a
  // picture that can't load and an avatar with no props at all.
  Colours: () => (
    <Row gap="xs" wrap>
      {(Object.keys(avatarColorStyles) as AvatarColor[]).map((color) => (
        <Avatar key={color} color={color} name={color} />
      ))}
      <Avatar name="Broken picture" src="/no-such-picture.png" autoColor />
      <Avatar />
    </Row>
  ),
  // The size is set on the group alone; its avatars take it from there.
  Groups: () => (
    <Row gap="xl" align="center" wrap>
      {SIZES.map((size) => (
        <AvatarGroup key={size} size={size}>
          {NAMES.map((name) => (
            <Avatar key={name} name={name} autoColor />
          ))}
          <AvatarOverflow>+12</AvatarOverflow>
        </AvatarGroup>
      ))}
    </Row>
  ),
}
