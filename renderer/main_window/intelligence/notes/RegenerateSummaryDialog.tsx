/*
 * Asks before an existing summary is replaced, and names the template that will be used.
 */
import { useLingui } from '@lingui/react/macro'
import { QuestionDialog, type QuestionDialogProps } from '../../core/page/ConfirmDialog.tsx'

export interface RegenerateSummaryDialogProps extends Pick<QuestionDialogProps, 'open' | 'onOpenChange' | 'onConfirm'> {
  /** Null is the default template. */
  templateTitle: string | null
}

/**
 * Holds no state of its own: the caller opens and closes it and does the work in `onConfirm`. The
 * title has to be set before it opens, because null already reads as the default template.
 */
export function RegenerateSummaryDialog({ templateTitle, ...dialog }: RegenerateSummaryDialogProps) {
  const { t } = useLingui()
  return (
    <QuestionDialog
      {...dialog}
      title={t`Regenerate summary?`}
      description={
        templateTitle === null
          ? t`The summary will be regenerated with the default template, replacing the current version.`
          : t`The summary will be regenerated with the template "${templateTitle}", replacing the current version.`
      }
      confirmLabel={t`Regenerate`}
      variant="primary"
    />
  )
}
