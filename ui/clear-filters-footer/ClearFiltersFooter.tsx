import { useEffect, useRef } from 'react'
import { Plural, Trans } from '@lingui/react/macro'
import { announce } from '../announcer/announce.ts'
import { Button } from '../button/Button.tsx'
import { Row } from '../layout/Row.tsx'
import { Text } from '../text/Text.tsx'

export type ClearFiltersFooterProps = {
  /** How many filters are set. */
  count: number
  onClear: () => void
  /** Without space around it. */
  compact?: boolean
}

/** Stands under filtered results, so that nobody takes them for all there is. */
export function ClearFiltersFooter({ count, onClear, compact = false }: ClearFiltersFooterProps) {
  const spacing = compact ? {} : ({ paddingBlockStart: 'xl3', paddingBlockEnd: 'sm' } as const)
  const text = useRef<HTMLElement>(null)
  // Who can't see the list doesn't know that it has changed.
  useEffect(() => announce(text.current!.textContent), [count])
  return (
    <Row align="center" justify="center" gap="xs" wrap {...spacing}>
      <Text ref={text} variant="body3" color="textTertiary" align="center">
        <Plural
          value={count}
          one="Showing results with # filter applied."
          other="Showing results with # filters applied."
        />
      </Text>
      <Button variant="ghost" size="xs" onClick={onClear}>
        <Trans>Clear filters</Trans>
      </Button>
    </Row>
  )
}
