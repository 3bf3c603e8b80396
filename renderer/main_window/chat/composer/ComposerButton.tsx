import { useLingui } from '@lingui/react/macro'
import { ArrowUpIcon } from '@phosphor-icons/react/ArrowUp'
import { StopIcon } from '@phosphor-icons/react/Stop'
import { IconButton } from '~/ui/button/IconButton.tsx'

interface ComposerButtonProps {
  /** An answer is on its way. */
  pending: boolean
  isEmpty: boolean
  canSend: boolean
  inline: boolean
  onSend: () => void
  onStop?: () => void
}

/** Sends what is written; while an answer arrives and nothing is written, it stops that. */
export function ComposerButton({ pending, isEmpty, canSend, inline, onSend, onStop }: ComposerButtonProps) {
  const { t } = useLingui()
  const look = { variant: 'primary', size: inline ? 'sm' : 'md', rounded: true } as const
  if (pending && isEmpty && onStop) {
    return <IconButton {...look} Icon={StopIcon} iconWeight="fill" label={t`Stop`} onClick={onStop} />
  }
  return (
    <IconButton
      {...look}
      Icon={ArrowUpIcon}
      label={pending ? t`Queue` : t`Send`}
      disabled={!canSend}
      onClick={onSend}
    />
  )
}
