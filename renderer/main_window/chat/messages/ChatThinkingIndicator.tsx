import type { ReactNode } from 'react'
import { Row } from '~/ui/layout/Row.tsx'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { Text } from '~/ui/text/Text.tsx'

/** The assistant has been asked, and nothing of its answer is there yet. */
export function ChatThinkingIndicator({ children }: { children: ReactNode }) {
  return (
    <Row align="center" gap="md" role="status">
      <Spinner aria-hidden width={14} height={14} />
      <Text variant="body3" color="textTertiary">
        {children}
      </Text>
    </Row>
  )
}
