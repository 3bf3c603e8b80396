import { useCallback, useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { QuestionDialog } from '../core/page/ConfirmDialog.tsx'
import { MoveConfirmationContext, type PendingMove } from './MoveConfirmationContext.ts'

/**
 * Every move is confirmed here, since it may change who sees the item. A dialog that moves has one of its own: the
 * question has to stand above it.
 */
export function MoveConfirmationProvider({ children }: { children: ReactNode }) {
  const { t } = useLingui()
  const [pending, setPending] = useState<PendingMove | null>(null)
  /** Still reads the same while the dialog fades away. */
  const [title, setTitle] = useState('')
  const ask = useCallback((move: PendingMove) => setPending((open) => open ?? move), [])
  if (pending && pending.title !== title) setTitle(pending.title)
  return (
    <MoveConfirmationContext value={ask}>
      {children}
      <QuestionDialog
        open={pending !== null}
        onOpenChange={() => setPending(null)}
        title={t`Move ${title}?`}
        description={t`Moving can change who has access to this item and any nested items. Direct shares stay in place.`}
        confirmLabel={t`Move`}
        variant="primary"
        onConfirm={() => pending?.confirm()}
      />
    </MoveConfirmationContext>
  )
}
