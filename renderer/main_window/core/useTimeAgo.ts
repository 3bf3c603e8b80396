import { useLingui } from '@lingui/react/macro'
import { formatRelativeTime } from '~/ui/format/format.ts'
import { useNow } from './useNow.ts'

/** How long ago something happened. The page's clock is up to a minute behind, and nothing has happened in the future. */
export function useTimeAgo(date: string): string {
  const { i18n } = useLingui()
  const now = Math.max(useNow().getTime(), Date.parse(date))
  return formatRelativeTime(date, now, i18n.locale === 'vi' ? 'vi' : 'en', 'short')
}
