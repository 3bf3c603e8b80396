import { Button } from '~/ui/button/Button.tsx'
import type { IconGlyph } from '~/ui/icon.ts'

export interface MessageActionButtonProps {
  label: string
  Icon: IconGlyph
  onClick: () => void
  disabled?: boolean
}

/** The window's own tooltip shows its name: a long thread has a thousand of these. */
export const MessageActionButton = ({ label, ...others }: MessageActionButtonProps) => (
  <Button variant="ghost" size="xs" aria-label={label} data-hint={label} {...others} />
)
