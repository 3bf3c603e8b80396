/*
 * One row for a recording that couldn't be saved, with a title, the error, a retry button and, if
 * asked for, a dismiss button. It holds no state: the buttons only call the handlers, so its owner
 * has to do the retry and take the row away.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors } from '~/ui/tokens.stylex'
import { Tooltip } from '~/ui/tooltip/Tooltip.tsx'
import { saveFailedTitle } from '../live/captureStatus.ts'

export interface RecordingFailureRowProps {
  name: string
  error: string
  onRetry: () => void
  /**
   * Without it there is no dismiss button.
   */
  onDismiss?: () => void
}

/** A recording whose audio couldn't be saved. */
export function RecordingFailureRow({ name, error, onRetry, onDismiss }: RecordingFailureRowProps) {
  const { t } = useLingui()
  // saveFailedTitle returns a message that still has to be translated. The text is used twice, cut
  // to fit in the row and whole in the tooltip, as is the error.
  const title = t(saveFailedTitle(name))
  // The status role sits on the texts alone, so screen readers can announce the failure politely
  // without reading out the buttons as part of it.
  return (
    <Row align="center" gap="md">
      <WarningCircleIcon aria-hidden {...stylex.props(iconSizeStyles.lg, styles.icon)} />
      <Column role="status" fill="horizontal">
        <Tooltip content={title} fullWidth>
          <Text as="div" variant="label2" truncate>
            {title}
          </Text>
        </Tooltip>
        <Tooltip content={error} fullWidth>
          <Text as="div" variant="body3" color="textTertiary" truncate>
            {error}
          </Text>
        </Tooltip>
      </Column>
      <Button variant="outline" size="sm" onClick={onRetry}>
        <Trans>Retry</Trans>
      </Button>
      {onDismiss && <IconButton Icon={XIcon} label={t`Dismiss`} onClick={onDismiss} />}
    </Row>
  )
}

/**
 * Without flexShrink 0, a long title could squeeze the icon.
 */
const styles = stylex.create({ icon: { flexShrink: 0, color: colors.danger } })
