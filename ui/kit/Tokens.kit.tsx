/*
 * Shows every colour token as a swatch with its name below. The list comes from the tokens
 * themselves, so a new colour appears without a change here.
 */
import * as stylex from '@stylexjs/stylex'
import { Column } from '../layout/Column.tsx'
import { Row } from '../layout/Row.tsx'
import { Text } from '../text/Text.tsx'
import { colors, radii, spacing } from '../tokens.stylex'
import type { Stories } from './stories.ts'

/** The compiled tokens also carry an entry of the compiler's own. */
const NAMES = Object.keys(colors).filter((name) => !name.startsWith('_'))

export const stories: Stories = {
  // The colour is set inline because its name is known only at run time. Each value refers to a
  // CSS variable, so swatches follow the theme.
  Colours: () => (
    <Row gap="md" wrap>
      {NAMES.map((name) => (
        <Column key={name} gap="xs" style={styles.cell}>
          <div {...stylex.props(styles.swatch)} style={{ background: String(colors[name as keyof typeof colors]) }} />
          <Text variant="caption" color="textTertiary" truncate>
            {name}
          </Text>
        </Column>
      ))}
    </Row>
  ),
}

const styles = stylex.create({
  cell: { width: 104 },
  swatch: {
    height: 40,
    marginBottom: spacing.half,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.md,
  },
})
