/*
 * Lays out labelled values in a wrapping row, each with an optional share behind it. It formats
 * nothing itself: values and shares arrive as finished text.
 */
import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'

export interface ReportFigure {
  /**
   * Serves as the React key too, so it must be unique among the figures.
   */
  label: string
  value: string
  /** Its share of the whole, in parentheses. */
  share?: string
}

/** The figures above a chart. */
export const ReportFigures = ({ figures }: { figures: readonly ReportFigure[] }): ReactNode => (
  <Row wrap style={styles.figures}>
    {figures.map(({ label, value, share }) => (
      <Row key={label} gap="sm" align="center" style={styles.figure}>
        <Text variant="label3">{label}</Text>
        <Text variant="body3" color="textSecondary">
          {value}
        </Text>
        {share !== undefined && (
          <Text variant="body3" color="textTertiary">
            ({share})
          </Text>
        )}
      </Row>
    ))}
  </Row>
)

/**
 * Tabular digits are equally wide, so a figure keeps its width when its digits change.
 */
const styles = stylex.create({
  figures: { columnGap: spacing.xl3, rowGap: spacing.md },
  figure: { fontVariantNumeric: 'tabular-nums' },
})
