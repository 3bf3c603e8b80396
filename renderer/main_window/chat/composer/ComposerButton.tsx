import { useLingui } from '@lingui/react/macro'
import { ArrowUpIcon } from '@phosphor-icons/react/ArrowUp'
import { StopIcon } from '@phosphor-icons/react/Stop'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { isEmptyDraft } from '../../core/drafts/Drafts.ts'
import { isReadyDraft } from '../session/chatDraft.ts'
import { useDraftPart, type DraftAccess } from './draftAccess.ts'

interface ComposerButtonProps {
  draft: DraftAccess
  /** An answer is on its way. */
  pending: boolean
  inline: boolean
  /** What is written goes as soon as its files are there. */
  loading: boolean
  onSend: () => void
  onStop?: () => void
}

/** Sends what is written; while an answer arrives and nothing is written, it stops that. */
export function ComposerButton({ draft, pending, inline, loading, onSend, onStop }: ComposerButtonProps) {
  const { t } = useLingui()
  const isEmpty = useDraftPart(draft, isEmptyDraft)
  const canSend = useDraftPart(draft, isReadyDraft)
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
      loading={loading}
      onClick={onSend}
    />
  )
}
