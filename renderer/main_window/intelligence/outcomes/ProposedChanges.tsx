/*
 * Builds term and detail pairs that set a present value against a proposed one, or show a proposed
 * text alone. Each returns a fragment, so the term and the detail land directly in the surrounding
 * list. The values are ready-made nodes, and the small name and empty-value components here can
 * serve as such.
 */
import type { ReactNode } from 'react'
import { ArrowRightIcon } from '@phosphor-icons/react/ArrowRight'
import * as stylex from '@stylexjs/stylex'
import type { UserSummary } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { PropertyDetail, PropertyTerm } from '~/ui/property-list/PropertyList.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, sizes, spacing } from '~/ui/tokens.stylex'

// The rows of a `PropertyList`, each with what a suggestion would change.

interface ProposedChange {
  label: string
  from: ReactNode
  to: ReactNode
}

/**
 * Hidden from screen readers, which then hear only the two values. It must not shrink, or a long
 * value beside it would squeeze it.
 */
const Arrow = () => <ArrowRightIcon aria-hidden {...stylex.props(iconSizeStyles.sm, styles.arrow)} />

/**
 * Old value, arrow and new value share a line and wrap when they run out of room, which suits
 * short values such as chips and labels.
 */
export const ProposedChangeRow = ({ label, from, to }: ProposedChange) => (
  <>
    <PropertyTerm>{label}</PropertyTerm>
    <PropertyDetail style={styles.change}>
      {from}
      <Arrow />
      {to}
    </PropertyDetail>
  </>
)

/** For names, which are too long to stand side by side. */
export const ProposedFieldChange = ({ label, from, to }: ProposedChange) => (
  <>
    <PropertyTerm style={styles.topTerm}>{label}</PropertyTerm>
    <PropertyDetail style={styles.names}>
      <Text as="del" color="textTertiary" truncate>
        {from}
      </Text>
      <span {...stylex.props(styles.newName)}>
        <Arrow />
        <Text truncate>{to}</Text>
      </span>
    </PropertyDetail>
  </>
)

/**
 * Shows no old value, and cuts the text after two lines so that a long description does not push
 * the other rows away.
 */
export const ProposedTextField = ({ label, text }: { label: string; text: ReactNode }) => (
  <>
    <PropertyTerm style={styles.topTerm}>{label}</PropertyTerm>
    <PropertyDetail style={styles.text}>
      <Text numberOfLines={2}>{text}</Text>
    </PropertyDetail>
  </>
)

/**
 * Needs only a name and a picture, so any record with those two fields fits.
 */
export const UserNameChip = ({ user: { name, avatar_url } }: { user: Pick<UserSummary, 'name' | 'avatar_url'> }) => (
  <span {...stylex.props(styles.value)}>
    <Avatar size="sm" name={name} src={avatar_url} autoColor />
    {name}
  </span>
)

export const EmptyValueLabel = ({ label }: { label: string }) => (
  <Text variant="body2" color="textTertiary">
    {label}
  </Text>
)

/**
 * The zero minimum widths let flex items become narrower than their content; without that, a long
 * name would overflow where it should be truncated.
 */
const styles = stylex.create({
  change: { flexWrap: 'wrap', gap: spacing.sm, overflowWrap: 'anywhere' },
  arrow: { flexShrink: 0, color: colors.textTertiary },
  topTerm: { alignSelf: 'start', minHeight: sizes.controlSm },
  names: { flexDirection: 'column', alignItems: 'stretch', gap: spacing.half, paddingBlock: spacing.xs },
  newName: { display: 'flex', alignItems: 'center', gap: spacing.sm, minWidth: 0 },
  text: { alignItems: 'start', paddingBlock: spacing.xs },
  value: { display: 'inline-flex', alignItems: 'center', gap: spacing.xs, minWidth: 0 },
})
