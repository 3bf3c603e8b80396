import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sizes } from '~/ui/tokens.stylex'

/** The quiet heading of a section of the overview, and what can be done there. */
export const SectionCaption = ({ title, children }: { title: string; children?: ReactNode }) => (
  <Row align="center" justify="between" gap="md" style={styles.caption}>
    <Text as="h2" variant="label3" color="textTertiary">
      {title}
    </Text>
    {children}
  </Row>
)

const styles = stylex.create({ caption: { minHeight: sizes.controlSm } })
