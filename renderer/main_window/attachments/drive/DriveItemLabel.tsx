/*
 * Gives files, folders and locations the same look of an icon beside a name that is cut off when
 * too long. The label works out by itself whether a file is unavailable and then mutes both parts,
 * so callers pass nothing but the item.
 */
import { useLingui } from '@lingui/react/macro'
import { HardDriveIcon } from '@phosphor-icons/react/HardDrive'
import { UsersIcon } from '@phosphor-icons/react/Users'
import * as stylex from '@stylexjs/stylex'
import type { DriveItem } from '~/api/index.ts'
import { iconSizeStyles, textColorStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { FileTypeIcon } from '../FileTypeIcon.tsx'
import { driveItemName, unavailableLabel } from './driveItems.ts'

/** Icon and name on one line. */
export function DriveItemLabel({ item }: { item: DriveItem }) {
  const { t } = useLingui()
  // Folders and locations are never muted; a file is as soon as there is a label that says why it
  // can't be had.
  const unavailable = item.kind === 'file' && unavailableLabel(item) !== undefined
  return (
    <span {...stylex.props(styles.label)}>
      <DriveItemIcon item={item} muted={unavailable} />
      <Text truncate color={unavailable ? 'textTertiary' : 'textPrimary'}>
        {driveItemName(item, t)}
      </Text>
    </span>
  )
}

function DriveItemIcon({ item, muted }: { item: DriveItem; muted: boolean }) {
  switch (item.kind) {
    case 'file':
      return <FileTypeIcon name={item.name} mimeType={item.mime_type} muted={muted} />
    case 'folder':
      return <FileTypeIcon folder />
    case 'location': {
      // Any location other than the shared one gets the drive icon.
      const Icon = item.location === 'shared_with_me' ? UsersIcon : HardDriveIcon
      return <Icon aria-hidden {...stylex.props(iconSizeStyles.md, textColorStyles.textTertiary)} />
    }
  }
}

/**
 * The zero minimum width lets the label shrink inside a flex row, without which a long name would
 * not be cut off.
 */
const styles = stylex.create({
  label: { display: 'flex', alignItems: 'center', flexGrow: 1, gap: spacing.md, minWidth: 0 },
})
