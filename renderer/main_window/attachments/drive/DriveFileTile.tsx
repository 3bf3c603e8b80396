/*
 * Draws a file as a tile with its name above a preview, and lets the user select it by pressing
 * the tile or through either menu. Whether the file is available decides if the tile reacts to a
 * press, while the menus work out their own entries. The menu button lies over the tile as a
 * sibling of its button, since one button may not contain another. The preview falls back to an
 * icon by itself.
 */
import { useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { DriveFileItem, Id } from '~/api/index.ts'
import { Item } from '~/ui/item/Item.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { colors, radii, sizes, spacing } from '~/ui/tokens.stylex'
import { FileTypeIcon } from '../FileTypeIcon.tsx'
import { DriveFileActionsMenu, DriveFileContextMenu } from './DriveFileActions.tsx'
import { DriveItemLabel } from './DriveItemLabel.tsx'
import { SelectedMark } from './marks.tsx'
import { UnavailableHint } from './UnavailableHint.tsx'

export interface DriveFileTileProps {
  file: DriveFileItem
  selected: boolean
  onSelect: (id: Id) => void
}

export function DriveFileTile({ file, selected, onSelect }: DriveFileTileProps) {
  const available = file.selection.status === 'available'
  // An unavailable file isn't marked even if its id is the selected one.
  const marked = available && selected
  // Shared by the tile and both menus, so each way of selecting reports the same id.
  const select = () => onSelect(file.id)
  return (
    <DriveFileContextMenu file={file} onSelect={select}>
      <div role="listitem" {...stylex.props(styles.tile)}>
        <UnavailableHint file={file}>
          <Item
            variant="card"
            orientation="vertical"
            hoverable={available}
            selected={marked}
            role="button"
            render={<button type="button" />}
            title={available ? file.name : undefined}
            {...(available ? { 'aria-pressed': selected, onClick: select } : { 'aria-disabled': true })}
            style={!available && styles.unavailable}
          >
            <Row gap="xs" align="center" style={styles.label}>
              <DriveItemLabel item={file} />
              {marked && <SelectedMark />}
            </Row>
            <DriveFileThumbnail file={file} />
          </Item>
        </UnavailableHint>
        <div {...stylex.props(styles.actions)}>
          <DriveFileActionsMenu file={file} onSelect={select} />
        </div>
      </div>
    </DriveFileContextMenu>
  )
}

/** The file's kind, until its picture has arrived or when there is none. */
function DriveFileThumbnail({ file: { name, mime_type, thumbnail_url } }: { file: DriveFileItem }) {
  // Keeps the address that failed rather than a flag. If a.png fails, it is hidden; when the file
  // later comes with b.png, the two differ and the new picture is tried without any reset.
  const [failed, setFailed] = useState<string>()
  return (
    <span {...stylex.props(styles.thumbnail)}>
      <FileTypeIcon name={name} mimeType={mime_type} size={36} />
      {thumbnail_url && thumbnail_url !== failed && (
        <img
          src={thumbnail_url}
          alt=""
          loading="lazy"
          decoding="async"
          referrerPolicy="no-referrer"
          onError={() => setFailed(thumbnail_url)}
          {...stylex.props(styles.picture)}
        />
      )}
    </span>
  )
}

/**
 * The picture is laid over the icon, which is why the icon needs no removal once the picture
 * loads. The label leaves room at its end for the menu button placed above it. The 152px stand in
 * for the height of a tile that has not been drawn yet; after that, auto lets the browser use the
 * last size it had.
 */
const styles = stylex.create({
  // Tiles far outside the view cost nothing.
  tile: { position: 'relative', minWidth: 0, contentVisibility: 'auto', containIntrinsicSize: 'auto 152px' },
  unavailable: { cursor: 'default' },
  label: { boxSizing: 'border-box', width: '100%', height: sizes.controlSm, paddingInlineEnd: sizes.controlSm },
  actions: { position: 'absolute', top: spacing.md, insetInlineEnd: spacing.md },
  thumbnail: {
    position: 'relative',
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    height: 96,
    overflow: 'hidden',
    borderRadius: radii.sm,
    backgroundColor: colors.bgMuted,
  },
  picture: { position: 'absolute', inset: 0, width: '100%', height: '100%', objectFit: 'cover' },
})
