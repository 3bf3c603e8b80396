import type { CommentReaction, Id } from '~/api/index.ts'
import { ACCESSORY_EMOJI } from '../../entities/accessoryEmoji.ts'

/** All reactions with one emoji. */
export interface ReactionGroup {
  /** The first reaction's; several may stand for the same emoji. */
  shortcode: string
  glyph: string
  /** Under which the current member has reacted, if they have. */
  ownShortcode: string | undefined
  otherNames: string[]
  count: number
}

export function groupReactions(reactions: readonly CommentReaction[], currentUserId: Id): ReactionGroup[] {
  const groups = new Map<string, ReactionGroup>()
  for (const { emoji, user_id, user } of reactions) {
    const glyph = ACCESSORY_EMOJI.get(emoji)
    if (glyph === undefined) continue
    const group = groups.get(glyph) ?? { shortcode: emoji, glyph, ownShortcode: undefined, otherNames: [], count: 0 }
    groups.set(glyph, group)
    group.count += 1
    if (user_id === currentUserId) group.ownShortcode = emoji
    else group.otherNames.push(user.name)
  }
  return [...groups.values()]
}
