/*
 * Offers the list, the board and, where allowed, the timeline as icon toggles. It holds no choice
 * itself: the caller gives the value and hears of a new one.
 */
import { useLingui } from '@lingui/react/macro'
import { ChartBarHorizontalIcon } from '@phosphor-icons/react/ChartBarHorizontal'
import { KanbanIcon } from '@phosphor-icons/react/Kanban'
import { ListBulletsIcon } from '@phosphor-icons/react/ListBullets'
import { IconToggles } from '~/ui/toggle/IconToggles.tsx'
import type { TaskViewMode } from './useTaskView.ts'

export interface TaskViewSwitchProps {
  value: TaskViewMode
  allowTimeline: boolean
  onValueChange: (mode: TaskViewMode) => void
}

export function TaskViewSwitch({ allowTimeline, ...toggles }: TaskViewSwitchProps) {
  const { t } = useLingui()
  const options = [
    { value: 'list', label: t`List view`, Icon: ListBulletsIcon },
    { value: 'board', label: t`Board view`, Icon: KanbanIcon },
    { value: 'timeline', label: t`Timeline view`, Icon: ChartBarHorizontalIcon },
  ] as const
  // The timeline has to stay last among the options, because it is left out by position: `slice(0,
  // 2)` keeps the list and the board.
  return <IconToggles {...toggles} aria-label={t`View as`} options={allowTimeline ? options : options.slice(0, 2)} />
}
