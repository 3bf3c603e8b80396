import { useEffect, type ReactNode } from 'react'
import type { Desktop } from '~/bridge/index.ts'
import { RecorderContext } from '../core/desktop/contexts.ts'
import { useOperationCaches } from '../core/query/useOperation.ts'
import { updateRecordingInCache } from '../recordings/recordingCaches.ts'

/** Lends the host's recorder to the page, or null, and shows each recording that it has finished. */
export function RecorderProvider({
  recorder,
  children,
}: {
  recorder: Desktop['recorder'] | null
  children: ReactNode
}) {
  const caches = useOperationCaches()
  useEffect(() => recorder?.onCompleted((recording) => updateRecordingInCache(caches, recording)), [recorder, caches])
  return <RecorderContext value={recorder}>{children}</RecorderContext>
}
