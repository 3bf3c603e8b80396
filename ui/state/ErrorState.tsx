import { use, type ReactNode } from 'react'
import { Trans } from '@lingui/react/macro'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import * as stylex from '@stylexjs/stylex'
import { Button, type ButtonProps } from '../button/Button.tsx'
import { LoadingContext, useErrorText } from '../errorText.ts'
import type { IconGlyph } from '../icon.ts'
import { Row } from '../layout/Row.tsx'
import { Text } from '../text/Text.tsx'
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
  const { mayPass } = use(LoadingContext)
  return (
    <div {...stylex.props(stateStyles.page)}>
      <LoadErrorState
        Icon={WarningCircleIcon}
        title={title}
        error={error}
        action={mayPass(error) ? undefined : null}
        fill
      />
    </div>
  )
}

export type LoadErrorStateProps = Omit<ErrorStateProps, 'description'> & {
  error: unknown
  /** Where another try isn't to load again all that has failed. */
  onRetry?: () => void
}

/** What couldn't load, why, and another try or the `action` that must come before it. */
export function LoadErrorState({ error, onRetry, action, ...others }: LoadErrorStateProps) {
  const description = useErrorText()(error)
  return (
    <ErrorState
      {...others}
      description={description}
      action={action === undefined ? <RetryButton variant="outline" onRetry={onRetry} /> : action}
    />
  )
}

/** The same in a line, for a small part among others. */
export const LoadErrorLine = ({ error }: { error: unknown }) => (
  <Row align="center" gap="md">
    <Text variant="body3" color="danger">
      {useErrorText()(error)}
    </Text>
    <RetryButton variant="ghost" />
  </Row>
)

/** Loads again all that has failed, unless told otherwise. */
export function RetryButton({
  onRetry,
  ...button
}: Pick<LoadErrorStateProps, 'onRetry'> & Pick<ButtonProps, 'variant'>) {
  const { retry = () => {} } = use(LoadingContext)
  return (
    <Button size="sm" {...button} onClick={onRetry ?? retry}>
      <Trans>Try again</Trans>
    </Button>
  )
}

const styles = stylex.create({ media: { backgroundColor: colors.dangerSubtle, color: colors.danger } })
