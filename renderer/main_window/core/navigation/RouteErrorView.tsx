import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import { useRouter, type ErrorComponentProps } from '@tanstack/react-router'
import { Trans, useLingui } from '@lingui/react/macro'
import { Button } from '~/ui/button/Button.tsx'
import { ErrorState } from '~/ui/state/ErrorState.tsx'
import { errorMessage } from '../errors/errorMessage.ts'
import { InWindow } from '../window/WindowShell.tsx'

/** A screen that failed while it was loaded or drawn. */
export function RouteErrorView({ error, reset }: ErrorComponentProps) {
  const { t } = useLingui()
  const router = useRouter()
  const retry = async () => {
    await router.invalidate()
    reset()
  }
  return (
    <InWindow>
      <ErrorState
        fill
        Icon={WarningCircleIcon}
        title={t`Couldn't show this page`}
        description={errorMessage(t, error)}
        action={
          <Button variant="outline" onClick={() => void retry()}>
            <Trans>Try again</Trans>
          </Button>
        }
      />
    </InWindow>
  )
}
