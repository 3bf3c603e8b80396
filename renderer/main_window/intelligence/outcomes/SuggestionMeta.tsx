import { Fragment, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Row } from '~/ui/layout/Row.tsx'
import { MetaDot } from '~/ui/meta-dot/MetaDot.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { iconSizes, sizes, spacing } from '~/ui/tokens.stylex'

export interface SuggestionMetaPart {
  key: string
  value: ReactNode
}

/** Nothing for a value that isn't proposed, or that the record has already. */
export const buildFieldChangePart = (
  key: string,
  from: string | null | undefined,
  to: string | null | undefined,
): SuggestionMetaPart | null =>
  to && to !== from ? { key, value: <FieldChange from={from} to={<Text truncate>{to}</Text>} /> } : null

interface SuggestionMetaPartsProps {
  parts: (SuggestionMetaPart | null)[]
  /** What stands before the title, under which the line begins. */
  below: 'icon' | 'avatar'
}

/** What a suggestion would change, below its title: beside it the new values wouldn't fit next to the old ones. */
export function SuggestionMetaParts({ parts, below }: SuggestionMetaPartsProps) {
  const shown = parts.filter((part) => part !== null)
  if (shown.length === 0) return null
  return (
    <Row align="center" gap="sm" wrap style={[styles.line, styles[below]]}>
      {shown.map(({ key, value }, index) => (
        <Fragment key={key}>
          {index > 0 && <MetaDot />}
          <SuggestionMetaCell>{value}</SuggestionMetaCell>
        </Fragment>
      ))}
    </Row>
  )
}

export const SuggestionMetaCell = ({ children }: { children: ReactNode }) => (
  <Text variant="body2" color="textTertiary" style={styles.cell}>
    {children}
  </Text>
)

export const FieldChange = ({ from, to }: { from?: ReactNode; to: ReactNode }) => (
  <span {...stylex.props(styles.change)}>
    {from && <del {...stylex.props(styles.old)}>{from}</del>}
    {to}
  </span>
)

const styles = stylex.create({
  line: { paddingBottom: spacing.xs },
  icon: { paddingInlineStart: `calc(${iconSizes.md} + ${spacing.md})` },
  avatar: { paddingInlineStart: `calc(${sizes.avatarMd} + ${spacing.md})` },
  cell: { display: 'inline-flex', minWidth: 0 },
  change: { display: 'inline-flex', alignItems: 'center', gap: spacing.xs, minWidth: 0 },
  old: { display: 'inline-flex', flexShrink: 0, opacity: 0.55 },
})
