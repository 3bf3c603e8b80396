import { useLingui } from '@lingui/react/macro'
import type { Id, Team } from '~/api/index.ts'
import type { PickerOption } from '~/ui/select/SearchPicker.tsx'
import { usePickerSearch, useRemotePicker } from '../core/page/useRemotePicker.ts'
import { SHARED_READ } from '../core/query/queryClient.ts'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'
import { useWorkspaceTeams } from './teamHooks.ts'

export type PickerTeam = Pick<Team, 'id' | 'name' | 'accessory'>

export interface TeamPickerOption extends PickerOption<Id | null> {
  team: PickerTeam | null
}

/** A team that is among the loaded ones stands at its place there. */
export function mergeExtraTeams<Item extends PickerTeam>(extra: readonly PickerTeam[], loaded: Item[]) {
  const ids = new Set(loaded.map(({ id }) => id))
  return [...extra.filter(({ id }) => !ids.has(id)), ...loaded]
}

/** The teams of the workspace as options, after the extra and the chosen ones that aren't among the loaded ones. */
export function usePickerTeams(workspaceId: Id, chosen: readonly Id[], extraTeams: readonly PickerTeam[] = []) {
  const { t } = useLingui()
  const search = usePickerSearch()
  const { items, others, isFirstLoad, picker } = useRemotePicker({
    search,
    query: useWorkspaceTeams(workspaceId, search.query ? { q: search.query } : undefined, SHARED_READ),
    keyOf: (team) => team.id,
    chosen: chosen.filter((id) => extraTeams.every((team) => team.id !== id)),
    placeholder: t`Search teams`,
    failureTitle: t`Couldn't load teams`,
  })
  const fixed = [...extraTeams, ...others]
  const options = mergeExtraTeams(fixed, items).map((team): TeamPickerOption => ({
    value: team.id,
    label: team.name,
    team,
    // A search finds only what the service gives.
    fixed: fixed.includes(team),
    leading: <AccessoryGlyph accessory={team.accessory} variant="team" size="sm" />,
  }))
  return { options, isFirstLoad, picker }
}
