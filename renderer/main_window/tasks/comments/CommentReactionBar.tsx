/*
 * Shows reactions as one toggle per glyph, with a count and the names of those who reacted,
 * followed by a picker for another emoji. The list is grouped anew on each render, and nothing is
 * stored here: a press calls onAdd or onRemove, and the bar changes once the caller passes other
 * reactions. Both callbacks take shortcodes, while the picker yields glyphs, so picks are
 * translated first.
 */
import { useLingui } from '@lingui/react/macro'
import { SmileyIcon } from '@phosphor-icons/react/Smiley'
import * as stylex from '@stylexjs/stylex'
import type { CommentReaction, Id } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { Toggle } from '~/ui/toggle/Toggle.tsx'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { EMOJI_SHORTCODES } from '../../entities/accessoryEmoji.ts'
import { EmojiPopover } from '../../entities/EmojiPopover.tsx'
import { groupReactions, type ReactionGroup } from './reactionGroups.ts'

export interface CommentReactionBarProps {
  reactions: readonly CommentReaction[]
  currentUserId: Id
  onAdd: (shortcode: string) => void
  onRemove: (shortcode: string) => void
}

export function CommentReactionBar({ reactions, currentUserId, onAdd, onRemove }: CommentReactionBarProps) {
  const { t, i18n } = useLingui()
  const toasts = useToastManager()
  const groups = groupReactions(reactions, currentUserId)

  // Picking only ever adds. A glyph without a shortcode ends in a toast and no call, and one that
  // the user has already reacted with is passed over, so picking it again neither repeats nor
  // removes the reaction. The comparison is by glyph, as the groups are.
  function pick(glyph: string) {
    const shortcode = EMOJI_SHORTCODES.get(glyph)
    if (shortcode === undefined) {
      toasts.add({ title: t`That emoji isn't available for reactions`, type: 'danger' })
    } else if (!groups.some((group) => group.glyph === glyph && group.ownShortcode !== undefined)) onAdd(shortcode)
  }

  return (
    <Row gap="xs" wrap align="center" style={groups.length === 0 && styles.empty}>
      {groups.map((group) => (
        <ReactionToggle key={group.glyph} {...{ group, onAdd, onRemove }} />
      ))}
      <EmojiPopover
        trigger={<IconButton Icon={SmileyIcon} label={t`Add reaction`} />}
        align="start"
        locale={i18n.locale === 'vi' ? 'vi' : 'en'}
        searchPlaceholder={t`Search emoji`}
        emptyLabel={t`No emoji found`}
        onEmojiSelect={pick}
      />
    </Row>
  )
}

interface ReactionToggleProps extends Pick<CommentReactionBarProps, 'onAdd' | 'onRemove'> {
  group: ReactionGroup
}

function ReactionToggle({ group, onAdd, onRemove }: ReactionToggleProps) {
  const { t, i18n } = useLingui()
  // The group's shortcode and the user's own are kept apart: joining a group sends the first, and
  // leaving it sends ownShortcode, the name under which the user's reaction is held.
  const { shortcode, glyph, ownShortcode, otherNames, count } = group
  // The user comes first: with otherNames An and Binh, the English label begins "You, An, and
  // Binh".
  const names = ownShortcode === undefined ? otherNames : [t`You`, ...otherNames]
  const people = new Intl.ListFormat(i18n.locale, { type: 'conjunction', style: 'long' }).format(names)
  const emoji = `:${shortcode}:`
  const label = t`${people} reacted with ${emoji}`
  return (
    <TooltipRoot>
      <TooltipTrigger
        render={
          <Toggle
            size="sm"
            variant="outline"
            rounded
            pressed={ownShortcode !== undefined}
            onPressedChange={() => (ownShortcode === undefined ? onAdd(shortcode) : onRemove(ownShortcode))}
          />
        }
      >
        <UnseenText>{label}</UnseenText>
        <span aria-hidden>
          {glyph} {count}
        </span>
      </TooltipTrigger>
      <TooltipPopup>{label}</TooltipPopup>
    </TooltipRoot>
  )
}

// Alone, the button's icon begins where the text above it does.
const styles = stylex.create({ empty: { marginInlineStart: -7 } })
