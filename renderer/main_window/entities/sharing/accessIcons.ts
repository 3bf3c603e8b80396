/*
 * Maps each level of general access to its icon, a lock, buildings or a globe, by way of
 * closedSet, which also receives a function that picks the lock.
 */
import { BuildingsIcon } from '@phosphor-icons/react/Buildings'
import { GlobeIcon } from '@phosphor-icons/react/Globe'
import { LockIcon } from '@phosphor-icons/react/Lock'
import type { GeneralAccess } from '~/api/index.ts'
import type { IconGlyph } from '~/ui/icon.ts'
import { closedSet } from '../../core/vocabulary/closedSet.ts'

export { UserPlusIcon as ShareIcon } from '@phosphor-icons/react/UserPlus'

export const GENERAL_ACCESS_ICONS: Record<GeneralAccess, IconGlyph> = closedSet(
  {
    restricted: LockIcon,
    workspace: BuildingsIcon,
    anyone: GlobeIcon,
  },
  (known) => known.restricted,
)
