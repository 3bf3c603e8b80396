/*
 * Shows one upload job as a list item: its title and size, a progress bar or an error message
 * below, and at the side what the user can do about it. Everything follows from the job's status,
 * which is uploading, complete or failed. The buttons act on the upload store by the job's id,
 * except that a refused recording is handed to the parent. The row has no state of its own, so it
 * changes when it is given a changed job.
 */
import { useLingui } from '@lingui/react/macro'
import { CheckCircleIcon } from '@phosphor-icons/react/CheckCircle'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { useNavigate } from '@tanstack/react-router'
import type { UploadJob } from '~/bridge/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { formatByteSize } from '~/ui/format/format.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Progress } from '~/ui/progress/Progress.tsx'
import { iconSizeStyles, textColorStyles } from '~/ui/scales.ts'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { useUploadStore } from '../core/desktop/contexts.ts'
import { errorMessage } from '../core/errors/errorMessage.ts'
import { recordingPathOf } from '../core/links.ts'

interface UploadJobRowProps {
  job: UploadJob
  /** The recording was refused, and its fields have to be looked at. */
  onRequestRetry(): void
}

export function UploadJobRow({ job, onRequestRetry }: UploadJobRowProps) {
  const { t, i18n } = useLingui()
  const { request, state } = job
  // The bar counts in bytes on both sides: 5,000,000 uploaded of a source of 20,000,000 stands at
  // a quarter.
  return (
    <Column gap="sm" role="listitem">
      <Row gap="md" align="center">
        <Column fill="horizontal">
          <Text variant="label2" color="textPrimary" truncate title={request.recording.title}>
            {request.recording.title}
          </Text>
          <Text variant="caption" color="textTertiary" truncate>
            {formatByteSize(request.source.size, i18n.locale)}
          </Text>
        </Column>
        <UploadStatus job={job} onRequestRetry={onRequestRetry} />
      </Row>
      {state.status === 'uploading' && (
        <Progress value={state.uploadedBytes} max={request.source.size} aria-label={request.recording.title} />
      )}
      {state.status === 'failed' && (
        <Text variant="caption" color="danger" style={styles.error}>
          {errorMessage(t, state.error)}
        </Text>
      )}
    </Column>
  )
}

/**
 * The hooks stand before the switch because they must run in the same order whatever the status
 * is.
 */
function UploadStatus({ job: { id, state }, onRequestRetry }: UploadJobRowProps) {
  const { t } = useLingui()
  const uploads = useUploadStore()
  const navigate = useNavigate()
  switch (state.status) {
    // A running upload has no button here, neither to open nor to dismiss it.
    case 'uploading':
      return <Spinner />
    case 'complete': {
      // Opening the recording also takes the job off the list. The path comes from the state this
      // render was given, so it is still at hand after the job is removed.
      const open = () => {
        uploads.remove(id)
        void navigate({ href: recordingPathOf(state.created.recording) })
      }
      return (
        <>
          <CheckCircleIcon aria-hidden weight="fill" {...stylex.props(iconSizeStyles.lg, textColorStyles.success)} />
          <Button variant="outline" size="sm" onClick={open}>{t`Open`}</Button>
          <DismissButton jobId={id} />
        </>
      )
    }
    // Retry has two ways. At the stage 'request' the same fields could be refused again, so the
    // parent is asked to show them. A failure at another stage is not about the fields, and the
    // store runs the job again as it is.
    case 'failed':
      return (
        <>
          <WarningCircleIcon aria-hidden weight="fill" {...stylex.props(iconSizeStyles.lg, textColorStyles.danger)} />
          <Button
            variant="outline"
            size="sm"
            onClick={() => (state.stage === 'request' ? onRequestRetry() : uploads.retry(id))}
          >{t`Retry`}</Button>
          <DismissButton jobId={id} />
        </>
      )
    // A status added to the type without a case of its own fails the type check here.
    default:
      return state satisfies never
  }
}

function DismissButton({ jobId }: { jobId: string }) {
  const { t } = useLingui()
  const uploads = useUploadStore()
  // One text for both the tooltip and the accessible name, since the button shows only an icon.
  const label = t`Dismiss upload`
  return (
    <TooltipRoot>
      <TooltipTrigger
        render={
          <Button variant="ghost" size="sm" Icon={XIcon} aria-label={label} onClick={() => uploads.remove(jobId)} />
        }
      />
      <TooltipPopup>{label}</TooltipPopup>
    </TooltipRoot>
  )
}

/**
 * Lets a long unbroken word, such as a path in a message, wrap instead of running out of the row.
 */
const styles = stylex.create({ error: { overflowWrap: 'anywhere' } })
