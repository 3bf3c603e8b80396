/*
 * Provides what stands in for a report while it loads, when it failed and when it is empty.
 * ReportResult picks among them: pending comes first, then missing data, then a report that
 * rendered nothing.
 */
import { useLingui } from '@lingui/react/macro'
import { ChartBarIcon } from '@phosphor-icons/react/ChartBar'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { StateDescription, StateHeader, StateMedia, StateRoot, StateTitle } from '~/ui/state/StateParts.tsx'

export function ReportLoading() {
  const { t } = useLingui()
  return <LoadingState fill label={t`Loading data`} />
}

/**
 * Takes the error as unknown and leaves it to LoadErrorState to make something of it.
 */
export function ReportError({ error }: { error: unknown }) {
  const { t } = useLingui()
  return <LoadErrorState fill Icon={WarningCircleIcon} title={t`Couldn't load data`} error={error} />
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
