/*
 * Draws one item as a table row, either a file to select or a container to open. In both, the row
 * holds the click handler and the name is a real button without one of its own: a press on it, by
 * mouse or keyboard, bubbles up to the row. The last cell of a file's row stops clicks, so using
 * its menu doesn't also select the file. An unavailable file keeps its row and its menu, but the
 * row has no handler.
 */
import type { ComponentPropsWithRef } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { DriveFileItem, DriveItem, Id } from '~/api/index.ts'
import { typographyStyles } from '~/ui/scales.ts'
import { TableRow } from '~/ui/table/Table.tsx'
import { TableCell } from '~/ui/table/TableCell.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, sizes } from '~/ui/tokens.stylex'
import { DriveFileActionsMenu, DriveFileContextMenu } from './DriveFileActions.tsx'
import { DriveItemLabel } from './DriveItemLabel.tsx'
import { DRIVE_FILE_TYPE_FILTERS, driveItemName, type DriveContainer } from './driveItems.ts'
import { OpenMark, SelectedMark } from './marks.tsx'
import { UnavailableHint } from './UnavailableHint.tsx'

export interface DriveItemRowProps {
  item: DriveItem
  selected: boolean
  onSelect: (id: Id) => void
  onOpen: (item: DriveContainer) => void
}

/**
 * The check on the kind also narrows the item, so ContainerRow and onOpen get no files.
 */
export function DriveItemRow({ item, selected, onSelect, onOpen }: DriveItemRowProps) {
  return item.kind === 'file' ? (
    <FileRow file={item} selected={selected} onSelect={onSelect} />
  ) : (
    <ContainerRow item={item} onOpen={onOpen} />
  )
}

interface FileRowProps {
  file: DriveFileItem
  selected: boolean
  onSelect: (id: Id) => void
}

function FileRow({ file, selected, onSelect }: FileRowProps) {
  const { t } = useLingui()
  const available = file.selection.status === 'available'
  // The highlight and the mark need both conditions, whereas aria-pressed on an available file
  // follows the selection alone.
  const marked = available && selected
  // Called by the row and by both menus. Giving it to the name button as well would run it twice
  // for one press, once there and once in the row.
  const select = () => onSelect(file.id)
  return (
    <DriveFileContextMenu file={file} onSelect={select}>
      <TableRow
        selected={marked}
        disabled={!available}
        // The name is the control.
        tabIndex={undefined}
        onClick={available ? select : undefined}
      >
        <TableCell style={styles.nameCell}>
          <UnavailableHint file={file}>
            <NameButton item={file} {...(available ? { 'aria-pressed': selected } : { 'aria-disabled': true })} />
          </UnavailableHint>
        </TableCell>
        <TableCell>
          <Text truncate color="textTertiary">
            {t(DRIVE_FILE_TYPE_FILTERS[file.file_type])}
          </Text>
        </TableCell>
        <TableCell align="end" style={styles.actions} onClick={(event) => event.stopPropagation()}>
          {marked && <SelectedMark />}
          <DriveFileActionsMenu file={file} onSelect={select} />
        </TableCell>
      </TableRow>
    </DriveFileContextMenu>
  )
}

/**
 * Has no menu, so the end cell needs no guard: a click on the mark opens the container like one
 * anywhere else in the row.
 */
function ContainerRow({ item, onOpen }: { item: DriveContainer; onOpen: (item: DriveContainer) => void }) {
  return (
    <TableRow tabIndex={undefined} onClick={() => onOpen(item)}>
      <TableCell style={styles.nameCell}>
        <NameButton item={item} />
      </TableCell>
      <TableCell>
        <Text color="textTertiary">
          <Trans>Folder</Trans>
        </Text>
      </TableCell>
      <TableCell align="end" style={styles.actions}>
        <OpenMark />
      </TableCell>
    </TableRow>
  )
}

/** A press on it reaches the row. */
function NameButton({ item, ...others }: ComponentPropsWithRef<'button'> & { item: DriveItem }) {
  const { t } = useLingui()
  // Uses aria-disabled instead of the disabled attribute, so the button can still take the focus.
  // It loses its title and its pointer cursor. The other props are spread after the title and may
  // replace it, but the styles come last, so a className passed in is overridden.
  const disabled = others['aria-disabled']
  return (
    <button
      type="button"
      title={disabled ? undefined : driveItemName(item, t)}
      {...others}
      {...stylex.props(typographyStyles.body2, styles.name, !disabled && styles.pressable)}
    >
      <DriveItemLabel item={item} />
    </button>
  )
}

/**
 * The name sets the default cursor and pressable, applied after it, replaces it.
 */
const styles = stylex.create({
  // Leaves room for the ring around the name that has the focus.
  nameCell: { overflow: 'visible' },
  name: {
    display: 'flex',
    flexGrow: 1,
    minWidth: 0,
    // As high as the actions at the end of a file's row.
    minHeight: sizes.controlSm,
    padding: 0,
    borderWidth: 0,
    borderRadius: radii.sm,
    backgroundColor: 'transparent',
    textAlign: 'start',
    cursor: 'default',
    outline: { default: 'none', ':focus-visible': `2px solid ${colors.focusRing}` },
    outlineOffset: 2,
  },
  pressable: { cursor: 'pointer' },
  actions: { overflow: 'visible', gap: 0 },
})
