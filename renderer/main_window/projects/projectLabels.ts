/*
 * Holds the texts, icons and tones for the healths, list filters and sort keys of projects, with
 * two small helpers on the same data. The labels are message descriptors, not finished texts, so a
 * component has to pass them through its translate function when it renders.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { MinusIcon } from '@phosphor-icons/react/Minus'
import { TrendDownIcon } from '@phosphor-icons/react/TrendDown'
import { TrendUpIcon } from '@phosphor-icons/react/TrendUp'
import { WarningIcon } from '@phosphor-icons/react/Warning'
import type { Project, ProjectHealth, ProjectListQuery, UserSummary } from '~/api/index.ts'
import type { BadgeProps } from '~/ui/badge/Badge.tsx'
import type { IconGlyph } from '~/ui/icon.ts'
import { closedSet } from '../core/vocabulary/closedSet.ts'

/**
 * Asks for a label for every value, so a new value without one fails the type check.
 */
type Labels<Value extends string> = Record<Value, MessageDescriptor>

export type ProjectListFilter = 'all' | 'active' | 'completed'
export const PROJECT_LIST_FILTERS: readonly ProjectListFilter[] = ['all', 'active', 'completed']
export const PROJECT_LIST_FILTER_LABELS: Labels<ProjectListFilter> = {
  all: msg`All`,
  active: msg`Active`,
  completed: msg`Completed`,
}

/**
 * 'all' sends no condition, 'active' gives is_completed false and 'completed' gives true.
 */
export const projectListFilterQuery = (filter: ProjectListFilter): Pick<ProjectListQuery, 'is_completed'> =>
  filter === 'all' ? {} : { is_completed: filter === 'completed' }

/**
 * The order in which the health select lists them.
 */
export const PROJECT_HEALTHS: readonly ProjectHealth[] = ['on_track', 'at_risk', 'off_track']
export const PROJECT_HEALTH_LABELS: Labels<ProjectHealth> = closedSet(
  {
    on_track: msg`On track`,
    at_risk: msg`At risk`,
    off_track: msg`Off track`,
  },
  () => msg`Other`,
)
/** The tones of texts and badges. */
export const PROJECT_HEALTH_TONES = {
  on_track: 'success',
  at_risk: 'warning',
  off_track: 'danger',
} as const satisfies Record<ProjectHealth, BadgeProps['variant']>
/**
 * The very same object as the tones, so a changed tone changes the badges too.
 */
export const PROJECT_HEALTH_BADGE_VARIANTS = PROJECT_HEALTH_TONES
export const PROJECT_HEALTH_ICONS: Record<ProjectHealth, IconGlyph> = closedSet(
  {
    on_track: TrendUpIcon,
    at_risk: WarningIcon,
    off_track: TrendDownIcon,
  },
  () => MinusIcon,
)

export type ProjectSortKey = 'name' | 'created_at' | 'updated_at' | 'start_date' | 'end_date' | 'priority'
/** What the sort menu offers. */
export const PROJECT_SORT_KEYS = ['name', 'created_at', 'updated_at', 'start_date', 'end_date', 'priority'] as const
/**
 * Also names is_favorite, which isn't among the keys of the sort menu.
 */
export const PROJECT_SORT_LABELS: Labels<ProjectSortKey | 'is_favorite'> = {
  name: msg`Name`,
  created_at: msg`Date created`,
  updated_at: msg`Last modified`,
  start_date: msg`Start date`,
  end_date: msg`End date`,
  priority: msg`Priority`,
  is_favorite: msg`Favorites`,
}

/**
 * The lead comes first and only once: lead A with members B, A, C gives A, B, C. A lead who isn't
 * a member is still put in front. Without a lead the members array itself is returned, so callers
 * must not change it in place.
 */
export const membersLeadFirst = ({ lead, members }: Pick<Project, 'lead' | 'members'>): UserSummary[] =>
  lead ? [lead, ...members.filter(({ id }) => id !== lead.id)] : members
