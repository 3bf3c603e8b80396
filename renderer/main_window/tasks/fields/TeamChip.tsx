/*
 * Shows a team's glyph and name in a badge.
 */
import * as stylex from '@stylexjs/stylex'
import type { Team } from '~/api/index.ts'
import { Badge } from '~/ui/badge/Badge.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { AccessoryGlyph } from '../../entities/AccessoryGlyph.tsx'

export const TeamChip = ({ team }: { team: Pick<Team, 'name' | 'accessory'> }) => (
  <Badge style={styles.chip}>
    <AccessoryGlyph accessory={team.accessory} variant="team" size="sm" />
    <Text truncate>{team.name}</Text>
  </Badge>
)

/**
 * Without this limit a long name would widen the badge and never be truncated.
 */
const styles = stylex.create({ chip: { maxWidth: 180 } })
