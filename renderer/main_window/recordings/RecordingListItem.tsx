/*
 * Shows a recording as a card: a link with thumbnail, title, details and footer, and beside it the
 * status badge, the conference logo and the menu button. RecordingActionsMenu is the outermost
 * element. It hands its button in through renderRow and opens the same actions on a secondary
 * press on the card. The link and the actions are siblings, because links and buttons must not be
 * nested inside a link.
 */
import { Fragment, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Recording } from '~/api/index.ts'
import { formatShortDateTime } from '~/ui/format/date.ts'
import { formatDuration } from '~/ui/format/format.ts'
import { Item } from '~/ui/item/Item.tsx'
import { ItemActions } from '~/ui/item/ItemActions.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import { radii, shadows, spacing } from '~/ui/tokens.stylex'
import { recordingPathOf } from '../core/links.ts'
import { AppLink } from '../core/navigation/AppLink.tsx'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'
import { VIDEO_THUMBNAIL_FALLBACK } from '../entities/mediaFiles.ts'
import { Thumbnail } from '../entities/Thumbnail.tsx'
import { ConferenceLogoLink } from '../live/ConferenceLogoLink.tsx'
import { RecordingActionsMenu } from './RecordingActionsMenu.tsx'
import { RecordingStatusBadge } from './RecordingStatusBadge.tsx'

export interface RecordingListItemProps {
  recording: Recording
  /** Stands under the description. */
  footer?: ReactNode
  /**
   * Handed to the actions menu, which puts them after the recording's own actions.
   */
  menuExtraItems?: MenuAction[]
}

/**
 * The footer is rendered inside the card's link, so it must not hold links or buttons itself.
 */
export function RecordingListItem({ recording, footer, menuExtraItems }: RecordingListItemProps) {
  // Undefined when there is no calendar event. Without a URL the conference logo is left out.
  const meetingUrl = recording.calendar_event?.meeting_url
  return (
    <RecordingActionsMenu
      recording={recording}
      extraItems={menuExtraItems}
      renderRow={(menu) => (
        <Item variant="card" size="lg" hoverable>
          <AppLink href={recordingPathOf(recording)} {...stylex.props(styles.link)}>
            <Thumbnail src={recording.thumbnail_url} fallback={VIDEO_THUMBNAIL_FALLBACK} />
            <ItemContent>
              <ItemTitle numberOfLines={2}>
                {recording.accessory && (
                  <>
                    <AccessoryGlyph
                      accessory={recording.accessory}
                      variant="recording"
                      size="sm"
                      style={styles.accessory}
                    />{' '}
                  </>
                )}
                {recording.title}
              </ItemTitle>
              <RecordingMeta recording={recording} />
              {footer}
            </ItemContent>
          </AppLink>
          <ItemActions>
            <RecordingStatusBadge recording={recording} />
            {meetingUrl && <ConferenceLogoLink url={meetingUrl} />}
            {menu}
          </ItemActions>
        </Item>
      )}
    />
  )
}

/**
 * The line below the title: the start time, followed by the duration and the user's name as far as
 * they are known. The time element carries the raw start_time for machines and the formatted one
 * for readers.
 */
function RecordingMeta({ recording: { start_time, duration, user } }: { recording: Recording }) {
  const { t, i18n } = useLingui()
  // A missing part stays in the array as an empty value and is skipped when rendering. Each part
  // brings its own separator, so without a duration the line is just "time · name", with no stray
  // dot. A duration of 0 counts as missing.
  const parts = [duration ? formatDuration(duration, t, true) : null, user?.name]
  return (
    <ItemDescription>
      <time dateTime={start_time}>{formatShortDateTime(start_time, i18n)}</time>
      {parts.map((part, index) => part && <Fragment key={index}>{` · ${part}`}</Fragment>)}
    </ItemDescription>
  )
}

/**
 * minWidth 0 lets the link become narrower than its content, so a long title wraps and doesn't
 * push the actions out of the card. The outline is off because the shadow draws the focus ring;
 * without that shadow, keyboard focus would be invisible.
 */
const styles = stylex.create({
  link: {
    display: 'flex',
    alignItems: 'center',
    flexGrow: 1,
    gap: spacing.lg,
    minWidth: 0,
    color: 'inherit',
    textDecorationLine: 'none',
    borderRadius: radii.sm,
    outline: 'none',
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
  accessory: { verticalAlign: 'text-bottom' },
})
