/*
 * Draws a project as a card, with its glyph, people, name and latest health, and a skeleton to
 * show while one loads. The card is a link to the project unless the caller renders it as
 * something else. Card and skeleton share their styles, so the layout hardly moves when one takes
 * the place of the other.
 */
import type { ReactElement } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Project } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { AvatarGroup, AvatarOverflow } from '~/ui/avatar/AvatarGroup.tsx'
import { Item } from '~/ui/item/Item.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import type { Style } from '~/ui/scales.ts'
import { Skeleton } from '~/ui/skeleton/Skeleton.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, spacing } from '~/ui/tokens.stylex'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { projectPath } from '../core/links.ts'
import { AppLink } from '../core/navigation/AppLink.tsx'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'
import { ProjectHealthBadge } from './ProjectHealthBadge.tsx'
import { membersLeadFirst } from './projectLabels.ts'

/** The people that a card shows before it counts the others. */
export const PROJECT_CARD_AVATAR_LIMIT = 3

export interface ProjectCardProps {
  project: Project
  /** What the card is: by default the link to the project. */
  render?: ReactElement
  /**
   * Applied after the card's own styles, so it wins where both set the same property.
   */
  style?: Style
}

export function ProjectCard({ project, render = <AppLink href={projectPath(project)} />, style }: ProjectCardProps) {
  // A project may have no update yet; the badge then gets undefined for both health and date and
  // has to cope with that.
  const { latest_update } = project
  return (
    <Item
      variant="card"
      size="lg"
      orientation="vertical"
      hoverable
      role="link"
      render={render}
      style={[styles.card, style]}
    >
      <Row align="center" justify="between" gap="md" style={styles.media}>
        <AccessoryGlyph accessory={project.accessory} variant="project" />
        <ProjectPeople project={project} />
      </Row>
      <Text variant="label2" color="textPrimary" numberOfLines={2}>
        {project.name}
      </Text>
      <span {...stylex.props(styles.health)}>
        <ProjectHealthBadge appearance="badge" health={latest_update?.health} createdAt={latest_update?.created_at} />
      </span>
    </Item>
  )
}

/**
 * The first people get an avatar each, with their name in a tooltip, and the others are counted in
 * one more whose tooltip lists their names. Nothing is drawn for a project without people, and the
 * row keeps its height through `media`.
 */
function ProjectPeople({ project }: { project: Project }) {
  const { t } = useLingui()
  // The order matters, since it decides who gets an avatar and who disappears into the count. The
  // lead is marked by id in the tooltip and not by position.
  const people = membersLeadFirst(project)
  if (people.length === 0) return null
  // With five people and a limit of 3, three avatars are shown, two people are left and the last
  // one reads "+2". With exactly three the rest is empty, and a "+0" is kept out by the length
  // check.
  const rest = people.slice(PROJECT_CARD_AVATAR_LIMIT)
  return (
    <AvatarGroup size="sm">
      {people.slice(0, PROJECT_CARD_AVATAR_LIMIT).map(({ id, name, avatar_url }) => (
        <TooltipRoot key={id}>
          <TooltipTrigger render={<Avatar name={name} src={avatar_url} autoColor />} />
          <TooltipPopup>{id === project.lead_id ? t`${name} · Lead` : name}</TooltipPopup>
        </TooltipRoot>
      ))}
      {rest.length > 0 && (
        <TooltipRoot>
          <TooltipTrigger render={<AvatarOverflow>{`+${rest.length}`}</AvatarOverflow>} />
          <TooltipPopup>{rest.map(({ name }) => name).join(', ')}</TooltipPopup>
        </TooltipRoot>
      )}
    </AvatarGroup>
  )
}

/** Stands in place of a card that is being loaded. */
export const ProjectCardSkeleton = ({ style }: { style?: Style }) => (
  <Item variant="card" size="lg" orientation="vertical" aria-hidden style={[styles.card, style]}>
    <Row align="center" style={styles.media}>
      <Skeleton style={styles.glyphSkeleton} />
    </Row>
    <Skeleton style={styles.titleSkeleton} />
    <Skeleton style={[styles.health, styles.healthSkeleton]} />
  </Item>
)

/**
 * `minWidth: 0` lets a card shrink below the width of its content, so that a long name doesn't
 * stretch its container. The automatic top margin of `health` takes up the spare height and keeps
 * the badge at the bottom when the name is short. `healthSkeleton` comes after `health` in the
 * skeleton's list, so its zero padding replaces the other.
 */
const styles = stylex.create({
  card: { boxSizing: 'border-box', minWidth: 0, minHeight: 112, color: colors.textSecondary },
  media: { minHeight: 22 },
  health: { display: 'flex', marginTop: 'auto', paddingTop: spacing.xs },
  glyphSkeleton: { width: 18, height: 18 },
  titleSkeleton: { width: '70%' },
  healthSkeleton: { width: '85%', paddingTop: 0 },
})
