import { useLingui } from '@lingui/react/macro'
import { ChartBarHorizontalIcon } from '@phosphor-icons/react/ChartBarHorizontal'
import { KanbanIcon } from '@phosphor-icons/react/Kanban'
import { ListBulletsIcon } from '@phosphor-icons/react/ListBullets'
import { Toggle, ToggleGroup } from '~/ui/toggle/Toggle.tsx'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import type { TaskViewMode } from './useTaskView.ts'

export interface TaskViewSwitchProps {
  value: TaskViewMode
  allowTimeline: boolean
  onValueChange: (mode: TaskViewMode) => void
}

export function TaskViewSwitch({ value, allowTimeline, onValueChange }: TaskViewSwitchProps) {
  const { t } = useLingui()
  const modes = [
    { mode: 'list', label: t`List view`, Icon: ListBulletsIcon },
    { mode: 'board', label: t`Board view`, Icon: KanbanIcon },
    ...(allowTimeline ? [{ mode: 'timeline', label: t`Timeline view`, Icon: ChartBarHorizontalIcon }] : []),
  ]
  return (
    <ToggleGroup
      value={[value]}
      // Pressing the chosen one again would leave nothing.
      onValueChange={([next]) => next && onValueChange(next as TaskViewMode)}
    >
      {modes.map(({ mode, label, Icon }) => (
        <TooltipRoot key={mode}>
          <TooltipTrigger render={<Toggle size="sm" value={mode} aria-label={label} Icon={Icon} />} />
          <TooltipPopup>{label}</TooltipPopup>
        </TooltipRoot>
      ))}
    </ToggleGroup>
  )
}
