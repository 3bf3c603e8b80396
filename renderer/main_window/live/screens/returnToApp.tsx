import { useLingui } from '@lingui/react/macro'
import type { Recording } from '~/api/index.ts'
import { Button, type ButtonProps } from '~/ui/button/Button.tsx'
import { useDesktopApp } from '../../core/desktop/contexts.ts'
import { recordingPathOf } from '../../core/links.ts'

/** Closing the last window would quit the app, so another one comes first. */
export function useReturnToApp() {
  const app = useDesktopApp()
  return async (path?: string) => {
    await app.reveal(path)
    // A page isn't always told that its own call closes it, and what is being written would stay unsaved.
    window.dispatchEvent(new Event('pagehide'))
    window.close()
  }
}

/** From a meeting that has ended to its recording. */
export function OpenRecordingButton({ recording, size }: { recording: Recording; size?: ButtonProps['size'] }) {
  const { t } = useLingui()
  const returnToApp = useReturnToApp()
  return (
    <Button variant="primary" size={size} onClick={() => void returnToApp(recordingPathOf(recording))}>
      {t`Open in Tavrin`}
    </Button>
  )
}
