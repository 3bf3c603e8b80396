/*
 * Shows a timestamp as a short date in the active language, while the time element's dateTime
 * keeps the full value for machines.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Timestamp } from '~/api/index.ts'
import { formatShortDate } from '~/ui/format/date.ts'

export function ShortDate({ at }: { at: Timestamp }) {
  const { i18n } = useLingui()
  return (
    <time dateTime={at} {...stylex.props(styles.date)}>
      {formatShortDate(i18n, at)}
    </time>
  )
}

/**
 * Digits of equal width keep dates in a column aligned, and the date never breaks over two lines.
 */
const styles = stylex.create({ date: { fontVariantNumeric: 'tabular-nums', whiteSpace: 'nowrap' } })
