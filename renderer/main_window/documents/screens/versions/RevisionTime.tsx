/*
 * Shows when a revision was last updated: short and localized to read, unformatted in `dateTime`
 * for machines.
 */
import { useLingui } from '@lingui/react/macro'
import type { FileRevision } from '~/api/index.ts'
import { formatShortDateTime } from '~/ui/format/date.ts'

export function RevisionTime({ revision: { updated_at } }: { revision: FileRevision }) {
  const { i18n } = useLingui()
  return <time dateTime={updated_at}>{formatShortDateTime(updated_at, i18n)}</time>
}
