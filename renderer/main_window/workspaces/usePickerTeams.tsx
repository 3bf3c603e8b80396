import { useLingui } from '@lingui/react/macro'
import type { Id, Team } from '~/api/index.ts'
import type { PickerOption } from '~/ui/select/SearchPicker.tsx'
import { usePickerSearch, useRemotePicker } from '../core/page/useRemotePicker.ts'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'
import { useWorkspaceTeams } from './teamHooks.ts'

/** A picker stands in every row of a list: the teams are read once for all, and not again at each return. */
const SHARED_READ = { staleTime: 5 * 60_000, refetchOnWindowFocus: false }

export type PickerTeam = Pick<Team, 'id' | 'name' | 'accessory'>

export interface TeamOption extends PickerOption<Id | null> {
  team: PickerTeam | null
}

/** The teams of the workspace as options, after those extra ones that aren't among the loaded ones. */
export function usePickerTeams(workspaceId: Id, extraTeams: readonly PickerTeam[] = []) {
  const { t } = useLingui()
  const search = usePickerSearch()
  const { items, isFirstLoad, picker } = useRemotePicker({
    search,
    query: useWorkspaceTeams(workspaceId, search.query ? { q: search.query } : undefined, SHARED_READ),
    keyOf: (team) => team.id,
    placeholder: t`Search teams`,
    failureTitle: t`Couldn't load teams`,
  })
  const loaded = new Set(items.map(({ id }) => id))
  const toOption = (team: PickerTeam, fixed = false): TeamOption => ({
    value: team.id,
    label: team.name,
    team,
    fixed,
    leading: <AccessoryGlyph accessory={team.accessory} variant="team" size="sm" />,
  })
  return {
    options: [
      ...extraTeams.filter(({ id }) => !loaded.has(id)).map((team) => toOption(team, true)),
      ...items.map((team) => toOption(team)),
    ],
    isFirstLoad,
    picker,
  }
}
