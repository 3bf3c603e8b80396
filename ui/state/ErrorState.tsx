import { use, type ReactNode } from 'react'
import { Trans } from '@lingui/react/macro'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../button/Button.tsx'
import { RetryContext, useErrorText } from '../error-text.ts'
import type { IconGlyph } from '../icon.ts'
import { colors } from '../tokens.stylex'
import { stateStyles } from './look.ts'
import {
  StateContent,
  StateDescription,
  StateHeader,
  StateMedia,
  StateRoot,
  StateTitle,
  type StateRootProps,
} from './StateParts.tsx'

export type ErrorStateProps = Omit<StateRootProps, 'title' | 'children'> & {
  Icon?: IconGlyph
  title?: ReactNode
  description?: ReactNode
  action?: ReactNode
}

export function ErrorState({ Icon, title, description, action, ...others }: ErrorStateProps) {
  return (
    <StateRoot role="alert" {...others}>
      {Icon && <StateMedia Icon={Icon} style={styles.media} />}
      {(title || description) && (
        <StateHeader>
          {title && <StateTitle>{title}</StateTitle>}
          {description && <StateDescription>{description}</StateDescription>}
        </StateHeader>
      )}
      {action && <StateContent>{action}</StateContent>}
    </StateRoot>
  )
}

/** A page that couldn't load: the page's own title, and what went wrong. */
export function PageErrorState({ title, error }: { title: ReactNode; error: unknown }) {
  const retry = use(RetryContext)(error)
  return (
    <div {...stylex.props(stateStyles.page)}>
      <LoadErrorState Icon={WarningCircleIcon} title={title} error={error} onRetry={retry} fill />
    </div>
  )
}

export type LoadErrorStateProps = Pick<ErrorStateProps, 'Icon' | 'title' | 'fill'> & {
  error: unknown
  onRetry: (() => void) | undefined
}

/** What couldn't load, why, and another try. */
export function LoadErrorState({ error, onRetry, ...others }: LoadErrorStateProps) {
  const errorText = useErrorText()
  return (
    <ErrorState
      {...others}
      description={errorText(error)}
      action={
        onRetry && (
          <Button variant="outline" size="sm" onClick={onRetry}>
            <Trans>Try again</Trans>
          </Button>
        )
      }
    />
  )
}

const styles = stylex.create({ media: { backgroundColor: colors.dangerSubtle, color: colors.danger } })
