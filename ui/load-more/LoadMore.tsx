import { Trans } from '@lingui/react/macro'
import { Button, type ButtonSize } from '../button/Button.tsx'
import { Row } from '../layout/Row.tsx'

export type LoadMoreProps = { hasMore: boolean; loading: boolean; onLoadMore: () => void; size?: ButtonSize }

/** Asks for the next page of a list, while there is one. */
export function LoadMore({ hasMore, loading, onLoadMore, size }: LoadMoreProps) {
  if (!hasMore) return null
  return (
    <Row justify="center" paddingBlock="xl">
      <Button variant="ghost" size={size} loading={loading} onClick={onLoadMore}>
        <Trans>Load more</Trans>
      </Button>
    </Row>
  )
}
