/*
 * Puts the error of a failed route where its screen would be, still inside the window, and offers
 * to try again.
 */
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import { useRouter, type ErrorComponentProps } from '@tanstack/react-router'
import { useLingui } from '@lingui/react/macro'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { InWindow } from '../window/WindowShell.tsx'

/** A screen that failed while it was loaded or drawn. */
export function RouteErrorView({ error, reset }: ErrorComponentProps) {
  const { t } = useLingui()
  const router = useRouter()
  const retry = async () => {
    // Waits for the routes to load anew before the error is cleared. Cleared first, the screen
    // would be drawn again from what had just failed.
    await router.invalidate()
    reset()
  }
  return (
    <InWindow>
      <LoadErrorState
        fill
        Icon={WarningCircleIcon}
        title={t`Couldn't show this page`}
        error={error}
        onRetry={() => void retry()}
      />
    </InWindow>
  )
}
