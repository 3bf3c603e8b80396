import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Row } from '../layout/Row.tsx'
import { Text } from '../text/Text.tsx'

/** Separates the pieces of a meta line; with children, it leads them. */
export function MetaDot({ children }: { children?: ReactNode }) {
  const dot = (
    <Text aria-hidden variant="body2" color="textTertiary" align="center" style={styles.dot}>
      ·
    </Text>
  )
  if (!children) return dot
  return (
    <Row align="center" gap="sm" style={styles.led}>
      {dot}
      {children}
    </Row>
  )
}

const styles = stylex.create({
  // Cut where the line has no room for all of it.
  led: { minWidth: 0 },
  dot: { flexShrink: 0, width: 4 },
})
