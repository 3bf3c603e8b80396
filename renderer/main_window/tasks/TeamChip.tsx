/*
 * Draws a team's name in a badge, with its accessory as a small glyph in front.
 */
import type { Team } from '~/api/index.ts'
import { Badge } from '~/ui/badge/Badge.tsx'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'

export const TeamChip = ({ team }: { team: Pick<Team, 'name' | 'accessory'> }) => (
  <Badge>
    <AccessoryGlyph accessory={team.accessory} variant="team" size="sm" />
    {team.name}
  </Badge>
)
