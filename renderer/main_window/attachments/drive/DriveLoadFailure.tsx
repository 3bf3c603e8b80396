import { Trans, useLingui } from '@lingui/react/macro'
import { Button } from '~/ui/button/Button.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { integrationErrorAction } from '../../core/errors/integrationErrorAction.ts'

export interface DriveReconnect {
  onReconnect: () => void
  /** Whether an account is being connected. */
  reconnecting: boolean
}

export interface DriveLoadFailureProps extends DriveReconnect {
  failure: { error: unknown; retry: () => void }
  /** Stands under items that are already there. */
  compact?: boolean
}

export function DriveLoadFailure({ failure, compact = false, onReconnect, reconnecting }: DriveLoadFailureProps) {
  const { t } = useLingui()
  const { error, retry } = failure
  return (
    <LoadErrorState
      title={t`Couldn't load files`}
      error={error}
      fill={!compact}
      action={
        integrationErrorAction(error) === 'reconnect' ? (
          <Button variant="outline" size="sm" loading={reconnecting} onClick={onReconnect}>
            <Trans>Reconnect</Trans>
          </Button>
        ) : (
          <Button variant="outline" size="sm" onClick={retry}>
            <Trans>Retry</Trans>
          </Button>
        )
      }
    />
  )
}
