/*
 * Shows the text styles, both ways of cutting, and the pressable look.
 */
import * as stylex from '@stylexjs/stylex'
import type { Stories } from '../kit/stories.ts'
import { Column } from '../layout/Column.tsx'
import { Row } from '../layout/Row.tsx'
import { typographyStyles, type TypographyVariant } from '../scales.ts'
import { Text } from './Text.tsx'

const SENTENCE = 'Biên bản cuộc họp: the roadmap for the next quarter, who does what, and by when'

export const stories: Stories = {
  // Built from the keys of `typographyStyles`, so a variant added there turns up here by itself.
  Variants: () => (
    <Column gap="md">
      {(Object.keys(typographyStyles) as TypographyVariant[]).map((variant) => (
        <Text key={variant} variant={variant} truncate>
          {variant} · {SENTENCE}
        </Text>
      ))}
    </Column>
  ),
  'Cut and clamped': () => (
    <Column gap="md" style={styles.narrow}>
      <Row>
        <Text variant="body2" truncate>
          {SENTENCE}
        </Text>
      </Row>
      <Text variant="body2" numberOfLines={2}>
        {SENTENCE}, {SENTENCE}
      </Text>
    </Column>
  ),
  // Rendered as a link, which is why it can take an `href`.
  Interactive: () => (
    <Text as="a" href="#text" variant="body2" color="textLink" interactive>
      Press me
    </Text>
  ),
}

/**
 * Narrow enough that the sentence has to be cut on one line and, written twice, after two.
 */
const styles = stylex.create({ narrow: { width: 260 } })
