/*
 * Tells the user that changes weren't saved and offers a retry, with the status role so that
 * screen readers announce it.
 */
import { Trans } from '@lingui/react/macro'
import { Button } from '~/ui/button/Button.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'

export const SaveFailureNotice = ({ onRetry }: { onRetry: () => void }) => (
  <Row role="status" align="center" gap="xs">
    <Text truncate color="danger">
      <Trans>Couldn't save changes</Trans>
    </Text>
    <Button variant="ghost" size="sm" onClick={onRetry}>
      <Trans>Retry</Trans>
    </Button>
  </Row>
)
