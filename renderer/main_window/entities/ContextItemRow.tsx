/*
 * Draws one linked item as a row with a picture or icon, a title and a second line that depends on
 * the kind. `ContextItemRow` deals with inaccessible items first, then hands the entity to
 * `ContextItemMedia` and `SecondaryLine`, which both switch on its type. `ContextItemRowLayout`
 * puts the results in place and knows nothing of items, so other rows can use it too.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { LockIcon } from '@phosphor-icons/react/Lock'
import * as stylex from '@stylexjs/stylex'
import type { ContextItem, EntityItem, Recording, Timestamp } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { formatDateTime, formatDuration } from '~/ui/format/format.ts'
import type { IconGlyph } from '~/ui/icon.ts'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, sizes, spacing } from '~/ui/tokens.stylex'
import { entityItemTitle, UNAVAILABLE_ITEM_LABEL } from '../core/vocabulary/labels.ts'
import { CompanyAvatar, ContactAvatar } from '../directory/DirectoryAvatar.tsx'
import { AccessoryGlyph } from './AccessoryGlyph.tsx'
import { entityItemAccessory } from './contextItems.ts'

/** An item that something is linked to, also one that the user may not see. */
export function ContextItemRow({ item }: { item: ContextItem }) {
  const { t } = useLingui()
  // Has to come before `item.data.item` is read, since the check narrows the type to items that
  // carry an entity.
  if (item.type === 'inaccessible') {
    return <ContextItemRowLayout media={<ContextItemMediaTile Icon={LockIcon} />} title={t(UNAVAILABLE_ITEM_LABEL)} />
  }
  const { item: entity } = item.data
  return (
    <ContextItemRowLayout
      media={<ContextItemMedia item={entity} />}
      title={entityItemTitle(entity, t)}
      secondary={<SecondaryLine item={entity} />}
    />
  )
}

export interface ContextItemRowLayoutProps {
  media: ReactNode
  title: string
  secondary?: ReactNode
}

/**
 * The second line is left out when `secondary` is falsy. An element counts as present, whatever it
 * renders.
 */
export function ContextItemRowLayout({ media, title, secondary }: ContextItemRowLayoutProps) {
  return (
    <span {...stylex.props(styles.row)}>
      <span {...stylex.props(styles.media)}>{media}</span>
      <span {...stylex.props(styles.text)}>
        <Text variant="label3" color="textPrimary" truncate title={title}>
          {title}
        </Text>
        {secondary && (
          <Text variant="caption" color="textTertiary" truncate>
            {secondary}
          </Text>
        )}
      </span>
    </span>
  )
}

/** A square that holds an icon where other rows have a picture. */
export function ContextItemMediaTile({ Icon, children }: { Icon?: IconGlyph; children?: ReactNode }) {
  // `Icon` wins if both are given; `children` is for an icon that is already an element.
  return (
    <span {...stylex.props(styles.tile)}>
      {Icon ? <Icon aria-hidden {...stylex.props(iconSizeStyles.md)} /> : children}
    </span>
  )
}

export function ContextItemIcon({ item, size = 'sm' }: { item: EntityItem; size?: 'sm' | 'md' }) {
  // The entity's type serves directly as the variant, which picks the icon to show when the item
  // has no emoji.
  return <AccessoryGlyph accessory={entityItemAccessory(item)} variant={item.type} size={size} />
}

function ContextItemMedia({ item }: { item: EntityItem }) {
  switch (item.type) {
    case 'contact':
      return <ContactAvatar contact={item.data} size="md" />
    case 'company':
      return <CompanyAvatar company={item.data} size="md" />
    case 'recording':
    case 'file': {
      const icon = <ContextItemIcon item={item} size="md" />
      // Only a recording without an accessory shows its thumbnail. An accessory takes precedence
      // over the picture, and files get their icon.
      const picture = item.type === 'recording' && !item.data.accessory ? item.data.thumbnail_url : null
      // The icon is also the avatar's fallback, so the same glyph serves with and without a
      // picture.
      if (picture) return <Avatar size="md" shape="rounded" src={picture} fallback={icon} />
      return <ContextItemMediaTile>{icon}</ContextItemMediaTile>
    }
  }
}

function SecondaryLine({ item }: { item: EntityItem }) {
  switch (item.type) {
    case 'contact':
      // Missing parts go together with their separator: the job title "Designer" without an email
      // gives "Designer", not "Designer · ". With neither, the result is an empty string.
      return [item.data.job_title, item.data.email].filter(Boolean).join(' · ')
    case 'company':
      return item.data.domain
    case 'file':
      return <Moment at={item.data.updated_at} />
    case 'recording':
      return <RecordingLine recording={item.data} />
  }
}

function RecordingLine({ recording: { start_time, duration, user } }: { recording: Recording }) {
  const { t } = useLingui()
  // Compared with null rather than tested for truth, so a duration of 0 is still formatted.
  const length = duration === null ? undefined : formatDuration(duration, t, true)
  // The start time comes first, so each later part brings its own separator. Without a length but
  // with a user, the line is the time, " · " and the name; an undefined part renders nothing.
  return (
    <>
      <Moment at={start_time} />
      {[length, user?.name].map((part) => part && ` · ${part}`)}
    </>
  )
}

function Moment({ at }: { at: Timestamp }) {
  const { i18n } = useLingui()
  return <time dateTime={at}>{formatDateTime(at, i18n)}</time>
}

/**
 * `minWidth: 0` on the row and its text lets them shrink below the width of their content. Without
 * it a long title would push the row wider instead of being truncated.
 */
const styles = stylex.create({
  row: { display: 'flex', alignItems: 'center', flexGrow: 1, gap: spacing.md, minWidth: 0 },
  media: { display: 'flex', flexShrink: 0 },
  text: { display: 'flex', flexDirection: 'column', flexGrow: 1, gap: spacing.px, minWidth: 0 },
  tile: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    width: sizes.avatarMd,
    height: sizes.avatarMd,
    borderRadius: radii.md,
    backgroundColor: colors.bgMuted,
    color: colors.textTertiary,
  },
})
