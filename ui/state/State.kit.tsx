/*
 * Sample states for the kit, each under the name it is listed by. The plain error gets finished
 * text and its own button, while the page error gets an `Error` and leaves the wording and the
 * retry button to `LoadErrorState`.
 */
import { TrayIcon } from '@phosphor-icons/react/Tray'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import { Button } from '../button/Button.tsx'
import type { Stories } from '../kit/stories.ts'
import { EmptyState } from './EmptyState.tsx'
import { ErrorState, PageErrorState } from './ErrorState.tsx'
import { LoadingState } from './LoadingState.tsx'

export const stories: Stories = {
  Empty: () => (
    <EmptyState
      media={{ Icon: TrayIcon }}
      title="No recordings yet"
      description="Record a meeting or upload a file, and its transcript and summary appear here."
      action={<Button>New recording</Button>}
    />
  ),
  Error: () => (
    <ErrorState
      Icon={WarningCircleIcon}
      title="Couldn't load comments"
      description="The server is taking too long."
      action={<Button variant="outline">Retry</Button>}
    />
  ),
  'Error of a page': () => <PageErrorState title="Couldn't load company" error={new Error('You are offline.')} />,
  // The label names the whole status here and hides the spinner from screen readers; without one,
  // as in the next story, the spinner's own label is read.
  Loading: () => <LoadingState label="Loading company" />,
  'Loading, no label': () => <LoadingState />,
}
