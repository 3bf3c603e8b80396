/*
 * Shows a spinner or an error with a retry button in place of a departure preview, leaving the
 * request itself to the caller.
 */
import { useLingui } from '@lingui/react/macro'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'

export interface DeparturePreviewStateProps {
  loading: boolean
  error: string
  onRetry: () => void
}

/** In place of what a departure would do, while the service hasn't said. */
export function DeparturePreviewState({ loading, error, onRetry }: DeparturePreviewStateProps) {
  const { t } = useLingui()
  // Loading wins over the error, so a retry hides the old message as long as the caller reports it
  // as loading.
  if (loading) return <LoadingState label={t`Loading`} />
  return (
    <Column gap="md" align="start" role="alert">
      <Text variant="body2" color="textSecondary">
        {error}
      </Text>
      <Button variant="outline" size="sm" onClick={onRetry}>
        {t`Retry`}
      </Button>
    </Column>
  )
}
