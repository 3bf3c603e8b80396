/*
 * Shows a chosen event with its logo, title and time, and a button that takes it away. It holds no
 * state: the button just calls onRemove, and the row stays until the parent stops rendering it.
 */
import { useLingui } from '@lingui/react/macro'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import type { ExternalCalendarEvent } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { CalendarEventText, ConferenceLogo } from './CalendarEventSummary.tsx'

export interface CalendarEventRowProps {
  event: ExternalCalendarEvent
  onRemove: () => void
}

/** The event that was chosen for a recording. */
export function CalendarEventRow({ event, onRemove }: CalendarEventRowProps) {
  const { t } = useLingui()
  // Without a conference logo a calendar icon fills the place, hidden from screen readers since it
  // is mere decoration.
  return (
    <Row align="center" gap="md">
      <ConferenceLogo event={event} fallback={<CalendarBlankIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />} />
      <CalendarEventText event={event} />
      <IconButton size="xs" Icon={XIcon} label={t`Remove event`} onClick={onRemove} />
    </Row>
  )
}
