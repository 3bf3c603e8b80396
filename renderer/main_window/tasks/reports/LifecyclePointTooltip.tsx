/*
 * Names the task under the pointer and tells how long it took. The chart row gives the id and the
 * duration, but the title has to be loaded, so the request waits until the pointer has rested on
 * one point.
 */
import type { Id } from '~/api/index.ts'
import { useDebouncedValue } from '../../core/useDebouncedValue.ts'
import { useTaskQuery } from '../taskQueries.ts'
import type { ChartHover } from './chart.ts'
import { ChartTooltipPanel } from './ChartTooltipPanel.tsx'
import type { LifecyclePoint } from './lifecycle.ts'
import { formatReportDuration } from './reportFormats.ts'

/** A pointer that only passes by asks for nothing. */
const REST_MS = 200

interface LifecyclePointTooltipProps extends Pick<ChartHover, 'active' | 'payload'> {
  workspaceId: Id
  /** What the time that the task took is called. */
  label: string
}

/**
 * The payload is untyped, and entries of other series or charts may lack these fields, so both are
 * checked before use.
 */
const isPoint = (row: unknown): row is Pick<LifecyclePoint, 'taskId' | 'value'> =>
  typeof row === 'object' &&
  row !== null &&
  'taskId' in row &&
  typeof row.taskId === 'string' &&
  'value' in row &&
  typeof row.value === 'number'

export function LifecyclePointTooltip({ active, payload, workspaceId, label }: LifecyclePointTooltipProps) {
  const row = active ? payload[0]?.payload : undefined
  const point = isPoint(row) ? row : undefined
  // An empty id stands for no point. The hooks below must run on every render, so the early return
  // can come only after them.
  const taskId = point?.taskId ?? ''
  const restingId = useDebouncedValue(taskId, REST_MS)
  // Enabled once the delayed id has caught up with the current one. While the pointer moves from
  // point to point the two differ and nothing is requested.
  const { data: task } = useTaskQuery(workspaceId, taskId, {
    enabled: taskId !== '' && taskId === restingId,
    staleTime: Infinity,
  })
  if (!point || !task) return null
  return (
    <ChartTooltipPanel
      title={task.title}
      items={[{ id: 'duration', label, value: formatReportDuration(point.value) }]}
    />
  )
}
