import type { ReactNode } from 'react'
import { Row } from '../layout/Row.tsx'
import { Text } from '../text/Text.tsx'

/** Separates the pieces of a meta line; with children, it leads them. */
export function MetaDot({ children }: { children?: ReactNode }) {
  const dot = (
    <Text aria-hidden variant="body2" color="textTertiary">
      ·
    </Text>
  )
  if (!children) return dot
  return (
    <Row align="center" gap="sm">
      {dot}
      {children}
    </Row>
  )
}
