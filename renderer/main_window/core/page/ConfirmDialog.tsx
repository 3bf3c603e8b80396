/*
 * Asks for a confirmation in an alert dialog, in two ways that share one popup and one layout.
 * `ConfirmDialog` hands its answer to `useDialogRequest` and shows on the buttons that it is
 * pending; `QuestionDialog` closes and leaves the rest to its caller. In both, the caller owns
 * `open` and is asked to change it through `onOpenChange`. Between popup and question stands
 * `DialogOpening`, which mounts the question anew for each opening.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import {
  AlertDialog,
  AlertDialogClose,
  AlertDialogDescription,
  AlertDialogFooter,
  AlertDialogPopup,
  AlertDialogTitle,
} from '~/ui/alert/AlertDialog.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { SendingContext } from '~/ui/field/sending.ts'
import { OwnEvents } from '~/ui/popover/OwnEvents.tsx'
import { DialogOpening, useEverOpen } from './DialogOpening.tsx'
import { useDialogRequest, type DialogRequestOptions } from './requestDialog.ts'

export interface ConfirmPopupProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  /** A `ConfirmQuestion`, around which stands whatever state it needs: each opening starts afresh. */
  children: ReactNode
}

/** Nothing of it exists before it first opens. */
export function ConfirmPopup({ open, onOpenChange, children }: ConfirmPopupProps) {
  const everOpen = useEverOpen(open)
  if (!everOpen) return null
  // After the first opening this stays mounted with `open` false, so the popup can still fade away
  // with its question in it.
  return (
    <AlertDialog open={open} onOpenChange={onOpenChange}>
      <OwnEvents>
        <AlertDialogPopup>
          <DialogOpening open={open} onClose={() => onOpenChange(false)}>
            {children}
          </DialogOpening>
        </AlertDialogPopup>
      </OwnEvents>
    </AlertDialog>
  )
}

interface QuestionProps {
  title: ReactNode
  description?: ReactNode
  /** What else is decided with it. */
  children?: ReactNode
  confirmLabel: ReactNode
  variant?: 'destructive' | 'primary'
}

interface QuestionViewProps extends QuestionProps {
  onConfirm: () => void
  isPending?: boolean
}

function Question(props: QuestionViewProps) {
  // A question counts as destructive unless it says otherwise. `data-answer` is set for `primary`
  // alone; `undefined` leaves the attribute out, where `false` would be written into the page as
  // text.
  const { title, description, children, confirmLabel, variant = 'destructive', onConfirm, isPending = false } = props
  const { t } = useLingui()
  return (
    <>
      <AlertDialogTitle>{title}</AlertDialogTitle>
      {description && <AlertDialogDescription>{description}</AlertDialogDescription>}
      <SendingContext value={isPending}>{children}</SendingContext>
      <AlertDialogFooter>
        <AlertDialogClose render={<Button variant="outline" disabled={isPending} />}>{t`Cancel`}</AlertDialogClose>
        {/* Where nothing is lost, Enter goes on. */}
        <Button
          variant={variant}
          loading={isPending}
          data-answer={variant === 'primary' || undefined}
          onClick={onConfirm}
        >
          {confirmLabel}
        </Button>
      </AlertDialogFooter>
    </>
  )
}

export interface ConfirmQuestionProps<Answer> extends QuestionProps, Omit<DialogRequestOptions<Answer>, 'fields'> {}

export function ConfirmQuestion<Answer>({
  title,
  description,
  children,
  confirmLabel,
  variant,
  ...options
}: ConfirmQuestionProps<Answer>) {
  // Whatever isn't taken out of the props above goes to `useDialogRequest`. A new prop that is
  // only for show has to be named there and passed to `Question`, or it ends up among the
  // request's options.
  const { submit, isPending } = useDialogRequest(options)
  return (
    <Question {...{ title, description, confirmLabel, variant, isPending }} onConfirm={() => void submit()}>
      {children}
    </Question>
  )
}

export type QuestionDialogProps = Omit<ConfirmPopupProps, 'children'> & QuestionProps & { onConfirm: () => void }

/** A question whose answer is the caller's business: it closes at once. */
export function QuestionDialog({ open, onOpenChange, onConfirm, ...question }: QuestionDialogProps) {
  const confirm = () => {
    // Asks to close first, so that whatever `onConfirm` opens or throws finds this dialog already
    // on its way out.
    onOpenChange(false)
    onConfirm()
  }
  // `DialogOpening` keeps the children of the render that opened it. Texts and `onConfirm`
  // therefore stay those of that moment, even if the caller passes others while the question is
  // open.
  return (
    <ConfirmPopup {...{ open, onOpenChange }}>
      <Question {...question} onConfirm={confirm} />
    </ConfirmPopup>
  )
}

export type ConfirmDialogProps<Answer> = Omit<ConfirmPopupProps, 'children'> & ConfirmQuestionProps<Answer>

/** The question before one request without fields, such as a deletion. */
export const ConfirmDialog = <Answer,>({ open, onOpenChange, ...question }: ConfirmDialogProps<Answer>) => (
  <ConfirmPopup {...{ open, onOpenChange }}>
    <ConfirmQuestion {...question} />
  </ConfirmPopup>
)
