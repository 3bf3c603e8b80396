import type { ReactNode } from 'react'
import { msg } from '@lingui/core/macro'
import * as stylex from '@stylexjs/stylex'
import { ErrorBoundary } from '../error-boundary/ErrorBoundary.tsx'
import { Text } from '../text/Text.tsx'
import { spacing } from '../tokens.stylex'
import { useKitText } from '../useKitText.ts'
import { useRowInLongList } from './rowContext.ts'

/** One row or card that can't be drawn, as the record in it may be odd, says so and leaves the others alone. */
export const RowBoundary = ({ children }: { children: ReactNode }) => (
  <ErrorBoundary resetKey={children} fallback={<FailedRow />}>
    {children}
  </ErrorBoundary>
)

function FailedRow() {
  const text = useKitText()
  const row = useRowInLongList()
  return (
    <div ref={row?.ref as React.Ref<HTMLDivElement>} data-index={row?.index} {...stylex.props(styles.row)}>
      <Text variant="body3" color="textTertiary">
        {text(msg`Couldn't show this item`)}
      </Text>
    </div>
  )
}

const styles = stylex.create({ row: { paddingBlock: spacing.sm, paddingInline: spacing.md } })
