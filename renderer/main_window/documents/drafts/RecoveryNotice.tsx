/*
 * Draws a warning about a text with one button that copies it and one that calls `onDiscard`. It
 * holds no draft itself, so whoever renders it must remove the draft and then stop rendering it.
 */
import type { ReactNode } from 'react'
import { Trans } from '@lingui/react/macro'
import { WarningIcon } from '@phosphor-icons/react/Warning'
import { Alert, AlertActions, AlertDescription, AlertTitle } from '~/ui/alert/Alert.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { useCopy } from '~/ui/clipboard/useCopy.ts'

export interface RecoveryNoticeProps {
  markdown: string
  onDiscard: () => void
  /** What the user can do with it. */
  children: ReactNode
}

/** Offers text that the user wrote and that isn't stored. */
export function RecoveryNotice({ markdown, onDiscard, children }: RecoveryNoticeProps) {
  // Copying changes neither the draft nor the notice, so the text can be copied again until it is
  // discarded.
  const { copy } = useCopy()
  return (
    <Alert variant="warning" role="status" Icon={WarningIcon}>
      <AlertTitle>
        <Trans>Unsaved changes</Trans>
      </AlertTitle>
      <AlertDescription>{children}</AlertDescription>
      <AlertActions>
        <Button variant="secondary" size="sm" onClick={() => void copy(markdown)}>
          <Trans>Copy draft</Trans>
        </Button>
        <Button variant="ghost" size="sm" onClick={onDiscard}>
          <Trans>Discard draft</Trans>
        </Button>
      </AlertActions>
    </Alert>
  )
}
