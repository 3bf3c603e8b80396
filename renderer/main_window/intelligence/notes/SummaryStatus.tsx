/*
 * Tells the user how the summary's generation stands, in two forms. The banner goes above sections
 * that exist, and the empty state fills their place when there are none. Both switch on the same
 * status from the notes context, and both offer a button to generate just to users who may update
 * the entity.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { HourglassMediumIcon } from '@phosphor-icons/react/HourglassMedium'
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import { Alert, AlertActions, AlertDescription, AlertTitle, type AlertProps } from '~/ui/alert/Alert.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { ErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { useEntityNotes } from './entityNotes.ts'
import { GenerateSummaryButton } from './GenerateSummaryButton.tsx'

/**
 * The props picked from the alert are passed straight to it; the others become its content.
 */
interface NoticeProps extends Pick<AlertProps, 'variant' | 'Icon' | 'role'> {
  title: string
  description: string
  action?: ReactNode
}

/**
 * `canUpdate && …` yields false for readers, and then the row for actions is left out altogether.
 */
const Notice = ({ title, description, action, ...alert }: NoticeProps) => (
  <Alert {...alert}>
    <AlertTitle>{title}</AlertTitle>
    <AlertDescription>{description}</AlertDescription>
    {action && <AlertActions>{action}</AlertActions>}
  </Alert>
)

/** Above the sections that are there, while they aren't the final ones. */
export function SummaryStatusBanner() {
  const { t } = useLingui()
  const { canUpdate, summaryQuery } = useEntityNotes()
  switch (summaryQuery.data?.summary_status) {
    // Sections can be there in spite of the failure, from an earlier generation for example, so
    // this stands above them and doesn't replace them.
    case 'failed':
      return (
        <Notice
          variant="danger"
          Icon={WarningCircleIcon}
          title={t`Couldn't generate summary`}
          description={t`Try generating the summary again.`}
          action={canUpdate && <GenerateSummaryButton label={t`Try again`} />}
        />
      )
    // The `status` role lets screen readers announce the notice without interrupting. There is no
    // button, as the summary is still expected.
    case 'pending':
      return (
        <Notice
          variant="info"
          role="status"
          Icon={HourglassMediumIcon}
          title={t`Waiting for summary`}
          description={t`The summary will be generated shortly.`}
        />
      )
    case 'processing':
      return (
        <Notice
          variant="info"
          role="status"
          Icon={SparkleIcon}
          title={t`Generating summary`}
          description={t`This usually takes a minute or two.`}
        />
      )
    // A processed summary needs no notice, and neither does a status that isn't loaded yet.
    default:
      return null
  }
}

/** In place of the sections. */
export function SummaryEmptyState() {
  const { t } = useLingui()
  const { canUpdate, summaryQuery } = useEntityNotes()
  switch (summaryQuery.data?.summary_status) {
    // The same failure as in the banner, but with nothing else to show it takes the whole space.
    case 'failed':
      return (
        <ErrorState
          fill
          title={t`Couldn't generate summary`}
          description={t`Try generating the summary again.`}
          action={canUpdate && <GenerateSummaryButton label={t`Regenerate summary`} />}
        />
      )
    // Waiting and generating show a loading state, since sections may still come.
    case 'pending':
      return <LoadingState fill label={t`Waiting for summary`} />
    case 'processing':
      return <LoadingState fill label={t`Generating summary`} />
    // Reached with the status `processed` and an empty section list: the generation ended, but
    // produced nothing to show. Generating again is offered here too.
    default:
      return (
        <EmptyState
          title={t`Summary is empty`}
          description={t`No summary sections were generated.`}
          action={canUpdate && <GenerateSummaryButton label={t`Generate summary`} />}
        />
      )
  }
}
