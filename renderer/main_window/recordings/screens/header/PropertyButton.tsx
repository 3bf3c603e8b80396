import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Button, type ButtonProps } from '~/ui/button/Button.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sizes, spacing } from '~/ui/tokens.stylex'

/** Opens what changes one property of the recording. */
export const PropertyButton = (props: Omit<ButtonProps, 'variant' | 'size' | 'style'>) => (
  <Button variant="ghost" size="sm" style={styles.button} {...props} />
)

/** The same for those who may not change it. */
export const PropertyText = ({ children }: { children: ReactNode }) => (
  <Row align="center" gap="sm" style={styles.text}>
    {children}
  </Row>
)

/** A name in either of them, which is cut where it would take the row for itself. */
export const PropertyName = ({ children }: { children: ReactNode }) => (
  <Text truncate style={styles.name}>
    {children}
  </Text>
)

const styles = stylex.create({
  button: { maxWidth: '100%', flexShrink: 1, minWidth: 0 },
  text: { boxSizing: 'border-box', minWidth: 0, height: sizes.controlSm, paddingInline: spacing.md },
  name: { maxWidth: 200 },
})
