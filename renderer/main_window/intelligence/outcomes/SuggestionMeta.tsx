import { Fragment, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Row } from '~/ui/layout/Row.tsx'
import { MetaDot } from '~/ui/meta-dot/MetaDot.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'

export interface SuggestionMetaPart {
  key: string
  value: ReactNode
}

/** Nothing for a value that isn't proposed, or that the record has already. */
export const buildFieldChangePart = (
  key: string,
  from: string | null | undefined,
  to: string | null | undefined,
): SuggestionMetaPart | null => (to && to !== from ? { key, value: <FieldChange from={from} to={to} /> } : null)

/** What a suggestion would change, in one line. */
export function SuggestionMetaParts({ parts }: { parts: (SuggestionMetaPart | null)[] }) {
  const shown = parts.filter((part) => part !== null)
  if (shown.length === 0) return null
  return (
    <Row align="center" gap="sm" style={styles.line}>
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
    <span {...stylex.props(styles.text)}>{to}</span>
  </span>
)

const styles = stylex.create({
  line: { minWidth: 0 },
  cell: { display: 'inline-flex', minWidth: 0 },
  change: { display: 'inline-flex', alignItems: 'center', gap: spacing.xs, minWidth: 0 },
  old: {
    flexShrink: 1,
    minWidth: 0,
    overflow: 'hidden',
    textOverflow: 'ellipsis',
    whiteSpace: 'nowrap',
    opacity: 0.55,
  },
  text: { minWidth: 0, overflow: 'hidden', textOverflow: 'ellipsis', whiteSpace: 'nowrap' },
})
