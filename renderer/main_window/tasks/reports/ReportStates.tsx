import { useLingui } from '@lingui/react/macro'
import { ChartBarIcon } from '@phosphor-icons/react/ChartBar'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import { ErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { StateDescription, StateHeader, StateMedia, StateRoot, StateTitle } from '~/ui/state/StateParts.tsx'
import { errorMessage } from '../../core/errors/errorMessage.ts'

export function ReportLoading() {
  const { t } = useLingui()
  return <LoadingState fill label={t`Loading data`} />
}

export function ReportError({ error }: { error: unknown }) {
  const { t } = useLingui()
  return <ErrorState fill Icon={WarningCircleIcon} title={t`Couldn't load data`} description={errorMessage(t, error)} />
}

export function ReportEmpty() {
  const { t } = useLingui()
  return (
    <StateRoot>
      <StateMedia Icon={ChartBarIcon} />
      <StateHeader>
        <StateTitle>{t`No data available`}</StateTitle>
        <StateDescription>{t`Try different filters.`}</StateDescription>
      </StateHeader>
    </StateRoot>
  )
}
