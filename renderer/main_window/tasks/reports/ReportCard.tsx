import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { InfoTooltip } from '~/ui/tooltip/InfoTooltip.tsx'

export interface ReportCardProps {
  title: string
  tooltip?: { label: string; content: string }
  /** The card's selects. */
  actions?: ReactNode
  children: ReactNode
}

export const ReportCard = ({ title, tooltip, actions, children }: ReportCardProps) => (
  <section aria-label={title} {...stylex.props(styles.card)}>
    <Row gap="md" align="center" justify="between" wrap>
      <Row gap="sm" align="center">
        <Text as="h2" variant="label1">
          {title}
        </Text>
        {tooltip && <InfoTooltip label={tooltip.label} content={tooltip.content} />}
      </Row>
      {actions && (
        <Row gap="lg" align="center" wrap>
          {actions}
        </Row>
      )}
    </Row>
    {children}
  </section>
)

/** Keeps the card as high while its report is loading. */
export const ReportCardBody = ({ children }: { children: ReactNode }) => (
  <Column justify="center" style={styles.body}>
    {children}
  </Column>
)

const styles = stylex.create({
  card: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.xl,
    minWidth: 0,
    padding: spacing.xl,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.xl2,
    backgroundColor: colors.bgBase,
  },
  body: { position: 'relative', minHeight: 360, minWidth: 0 },
})
