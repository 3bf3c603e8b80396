/*
 * Splits the items into folders and files and draws each part as a labelled grid, leaving out a
 * part that is empty. The memo compares props one by one, so it helps just as long as the caller
 * keeps the same items array and callbacks between renders. Selection comes in as an id, which at
 * most marks the file that bears it.
 */
import { memo, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { DriveContainerCard } from './DriveContainerCard.tsx'
import { DriveFileTile } from './DriveFileTile.tsx'
import type { DriveListProps } from './DriveTable.tsx'

/** Not drawn again while the user types a search. */
export const DriveGrid = memo(function DriveGrid(props: DriveListProps) {
  const { items, selectedFileId, selectFile, openContainer } = props
  const { t } = useLingui()
  // Filtering keeps the order of the items, so each part stays sorted as it came.
  const containers = items.filter((item) => item.kind !== 'file')
  const files = items.filter((item) => item.kind === 'file')
  return (
    <Column gap="xl">
      {containers.length > 0 && (
        <Group label={t`Folders`}>
          {containers.map((item) => (
            <DriveContainerCard key={item.id} item={item} onOpen={openContainer} />
          ))}
        </Group>
      )}
      {files.length > 0 && (
        <Group label={t`Files`}>
          {files.map((file) => (
            <DriveFileTile key={file.id} file={file} selected={file.id === selectedFileId} onSelect={selectFile} />
          ))}
        </Group>
      )}
    </Column>
  )
})

/**
 * The visible label is hidden from screen readers because the group already bears the same name.
 */
function Group({ label, children }: { label: string; children: ReactNode }) {
  return (
    <Column gap="md" role="group" aria-label={label}>
      <Text variant="label3" color="textTertiary" aria-hidden>
        {label}
      </Text>
      <ItemGroup style={styles.grid}>{children}</ItemGroup>
    </Column>
  )
}

/**
 * With a gap of, say, 12px, a width of 600px holds three columns (3 × 184 + 2 × 12 = 576), which
 * then stretch to fill it.
 */
const styles = stylex.create({
  grid: { display: 'grid', gridTemplateColumns: 'repeat(auto-fill, minmax(184px, 1fr))', gap: spacing.md },
})
