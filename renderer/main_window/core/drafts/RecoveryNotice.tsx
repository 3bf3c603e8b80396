/*
 * Draws a warning with the caller's explanation, a button that copies the markdown and, on
 * request, the text itself and a discard button. It keeps no draft of its own: the caller owns the
 * text, and the notice stays until the caller stops rendering it.
 */
import type { ReactNode } from 'react'
import { Trans } from '@lingui/react/macro'
import { WarningIcon } from '@phosphor-icons/react/Warning'
import * as stylex from '@stylexjs/stylex'
import { Alert, AlertActions, AlertDescription, AlertTitle } from '~/ui/alert/Alert.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { useCopy } from '~/ui/clipboard/useCopy.ts'
import { spacing } from '~/ui/tokens.stylex'

export interface RecoveryNoticeProps {
  markdown: string
  /**
   * Without it the text is reachable through the copy button alone.
   */
  showsText?: boolean
  /**
   * Left out, there is no discard button.
   */
  onDiscard?: () => void
  /** What has become of it, or what the user can do with it. */
  children: ReactNode
}

/** Offers text that the user wrote and that isn't stored, where no editor shows it. */
export function RecoveryNotice({ markdown, showsText = false, onDiscard, children }: RecoveryNoticeProps) {
  const { copy } = useCopy()
  return (
    <Alert variant="warning" role="status" Icon={WarningIcon}>
      <AlertTitle>
        <Trans>Unsaved changes</Trans>
      </AlertTitle>
      <AlertDescription>
        {children}
        {showsText && <span {...stylex.props(styles.text)}>{markdown}</span>}
      </AlertDescription>
      <AlertActions>
        <Button variant="secondary" size="sm" onClick={() => void copy(markdown)}>
          <Trans>Copy draft</Trans>
        </Button>
        {onDiscard && (
          <Button variant="ghost" size="sm" onClick={onDiscard}>
            <Trans>Discard draft</Trans>
          </Button>
        )}
      </AlertActions>
    </Alert>
  )
}

/**
 * `pre-wrap` keeps the line breaks of the markdown, and a text taller than 120 px scrolls inside
 * the notice.
 */
const styles = stylex.create({
  text: {
    display: 'block',
    maxHeight: 120,
    marginTop: spacing.xs,
    overflowY: 'auto',
    whiteSpace: 'pre-wrap',
    userSelect: 'text',
  },
})
