import { useLingui } from '@lingui/react/macro'
import { KanbanIcon } from '@phosphor-icons/react/Kanban'
import type { Id, Project } from '~/api/index.ts'
import { Select } from '~/ui/select/Select.tsx'
import { SelectContent, type SelectContentProps } from '~/ui/select/SelectContent.tsx'
import { SelectItem } from '~/ui/select/SelectRows.tsx'
import { SelectTrigger, type SelectTriggerProps } from '~/ui/select/SelectTrigger.tsx'
import { usePagedList } from '../core/page/usePagedList.ts'
import { useProjectQuery, useProjectsQuery } from './projectQueries.ts'

export interface ProjectSelectProps extends Pick<SelectTriggerProps, 'size' | 'appearance' | 'fullWidth'> {
  workspaceId: Id
  value: Id | '' | null
  /** Null for no project; in a filter for any project, where the empty text asks for items without one. */
  onValueChange: (projectId: Id | '' | null) => void
  intent?: 'select' | 'filter'
  /** Offered although they aren't loaded: the chosen one belongs here. */
  extraProjects?: readonly Pick<Project, 'id' | 'name'>[]
  /** Leaves out loaded projects that the user can't change. */
  updatableOnly?: boolean
  disabled?: boolean
  contentAlign?: SelectContentProps['align']
}

/** The kit takes an empty text for no value at all. */
const NO_PROJECT = 'none'

/** Chooses one project of the workspace, or none. */
export function ProjectSelect({
  workspaceId,
  value,
  onValueChange,
  intent = 'select',
  extraProjects = [],
  updatableOnly = false,
  disabled,
  contentAlign,
  ...look
}: ProjectSelectProps) {
  const { t } = useLingui()
  const query = useProjectsQuery(workspaceId)
  const { items: loaded = [], loadingMore, loadMore } = usePagedList(t`Couldn't load projects`, query)
  const loadedIds = new Set(loaded.map(({ id }) => id))
  // Whoever opens the select may know nothing but the id.
  const isUnknown = Boolean(value) && !loadedIds.has(value!) && !extraProjects.some(({ id }) => id === value)
  const chosen = useProjectQuery(workspaceId, value ?? '', { enabled: isUnknown && query.isSuccess }).data
  const projects = [
    ...extraProjects.filter(({ id }) => !loadedIds.has(id)),
    ...(isUnknown && chosen ? [chosen] : []),
    ...loaded.filter(({ capabilities }) => !updatableOnly || capabilities.can_update),
  ]
  const isFilter = intent === 'filter'
  const options = [
    ...(isFilter
      ? [
          { value: null, label: t`Any project` },
          { value: NO_PROJECT, label: t`No project` },
        ]
      : [{ value: null, label: t`No project` }]),
    ...projects.map(({ id, name }) => ({ value: id, label: name })),
  ]
  return (
    <Select
      items={isFilter ? options : options.filter((option) => option.value !== null)}
      value={value === '' ? NO_PROJECT : value}
      onValueChange={(next) => onValueChange(next === NO_PROJECT ? '' : next)}
      disabled={disabled}
    >
      <SelectTrigger
        {...look}
        Icon={KanbanIcon}
        aria-label={isFilter ? t`Project` : t`Set project`}
        placeholder={isFilter ? t`Any project` : t`Project`}
        loading={query.isLoading}
      />
      <SelectContent align={contentAlign} loading={loadingMore} onEndReached={loadMore}>
        {options.map((option) => (
          <SelectItem key={String(option.value)} value={option.value}>
            {option.label}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
}
