import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sizes } from '~/ui/tokens.stylex'

/** The heading of a section with the control that adds to it. */
export function WorkContextHeader({ title, children }: { title: string; children?: ReactNode }) {
  return (
    <Row align="center" justify="between" gap="md" style={styles.header}>
      <Text as="h2" variant="label2" color="textPrimary">
        {title}
      </Text>
      {children}
    </Row>
  )
}

const styles = stylex.create({ header: { minHeight: sizes.controlSm } })
