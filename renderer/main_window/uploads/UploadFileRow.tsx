/*
 * Shows a file as a shaded row with an audio icon, its name and, when given, its size.
 */
import { FileAudioIcon } from '@phosphor-icons/react/FileAudio'
import * as stylex from '@stylexjs/stylex'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { iconSizeStyles, textColorStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors } from '~/ui/tokens.stylex'

/**
 * A name too long for the row is cut off instead of wrapping. The size comes already formatted,
 * and without it, or with an empty one, its line is left out.
 */
export function UploadFileRow({ name, sizeLabel }: { name: string; sizeLabel?: string }) {
  return (
    <Row gap="md" align="center" paddingInline="lg" paddingBlock="md" borderRadius="md" style={styles.row}>
      <FileAudioIcon aria-hidden {...stylex.props(iconSizeStyles.lg, textColorStyles.textTertiary, styles.icon)} />
      <Column fill="horizontal">
        <Text variant="label2" color="textPrimary" truncate>
          {name}
        </Text>
        {sizeLabel && (
          <Text variant="caption" color="textTertiary">
            {sizeLabel}
          </Text>
        )}
      </Column>
    </Row>
  )
}

/**
 * Without flexShrink 0 a long name could squeeze the icon.
 */
const styles = stylex.create({
  row: { backgroundColor: colors.bgSubtle },
  icon: { flexShrink: 0 },
})
