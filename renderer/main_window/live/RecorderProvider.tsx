import { useEffect, useEffectEvent, type ReactNode } from 'react'
import type { Desktop } from '~/bridge/index.ts'
import { RecorderContext } from '../core/desktop/contexts.ts'
import { useRecordingCaches } from '../recordings/recordingCaches.ts'

/** Lends the host's recorder to the page, or null, and shows each recording that it has finished. */
export function RecorderProvider({
  recorder,
  children,
}: {
  recorder: Desktop['recorder'] | null
  children: ReactNode
}) {
  const { updateRecordingInCache } = useRecordingCaches()
  const showCompleted = useEffectEvent(updateRecordingInCache)
  useEffect(() => recorder?.onCompleted((recording) => showCompleted(recording)), [recorder])
  return <RecorderContext value={recorder}>{children}</RecorderContext>
}
