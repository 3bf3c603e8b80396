/*
 * Wraps the Base UI alert dialog with rules about when it may close. `AlertDialog` owns a ref to
 * the popup and shares it through `PopupContext`; `AlertDialogPopup` attaches it to the panel. The
 * root then uses that ref to look for busy buttons, and the popup uses it to choose the first
 * focus. A request to close passes the unsent guard and the busy check before the caller's
 * `onOpenChange` hears of it.
 */
import { createContext, use, useRef, type ComponentPropsWithRef, type ReactNode, type RefObject } from 'react'
import { AlertDialog as BaseAlertDialog } from '@base-ui/react/alert-dialog'
import * as stylex from '@stylexjs/stylex'
import { focusFirstField } from '../dialog/firstField.ts'
import { ModalPanel } from '../dialog/ModalPanel.tsx'
import { MarkUnsentContext, useUnsentGuard } from '../dialog/unsentDialog.ts'
import type { Styled } from '../scales.ts'
import { toastDialogGround } from '../toast/ToastProvider.tsx'
import { spacing } from '../tokens.stylex'

export {
  DialogClose as AlertDialogClose,
  DialogDescription as AlertDialogDescription,
  DialogTitle as AlertDialogTitle,
} from '../dialog/Dialog.tsx'

/**
 * Null outside an `AlertDialog`; the popup allows for that when it reads the ref.
 */
const PopupContext = createContext<RefObject<HTMLDivElement | null> | null>(null)

export type AlertDialogProps = {
  open: boolean
  /** `details.cancel()` keeps it open. */
  onOpenChange: (open: boolean, details: BaseAlertDialog.Root.ChangeEventDetails) => void
  /** Leaves it to `onOpenChange` whether Escape closes it while one of its buttons is busy. */
  closableWhileBusy?: boolean
  children: ReactNode
}

/** The confirmation before an action that can't be undone. It stays open while one of its buttons is busy. */
export function AlertDialog({ open, onOpenChange, closableWhileBusy = false, children }: AlertDialogProps) {
  const popup = useRef<HTMLDivElement>(null)
  const { setUnsent, staysOpen } = useUnsentGuard(open)
  const handleOpenChange: AlertDialogProps['onOpenChange'] = (next, details) => {
    // Looked up in the DOM at the moment of the request, so buttons need not register themselves.
    // It finds any element below the popup with `data-loading`, and nothing while the popup is not
    // mounted.
    const busy = !closableWhileBusy && popup.current?.querySelector('[data-loading]')
    // Busy blocks Escape alone. A press on a close button still goes through, so callers disable
    // Cancel themselves while they wait. `onOpenChange` is not called for a cancelled request.
    if (staysOpen(details) || (details.reason === 'escape-key' && busy)) details.cancel()
    else onOpenChange(next, details)
  }
  return (
    <BaseAlertDialog.Root open={open} onOpenChange={handleOpenChange}>
      <MarkUnsentContext value={setUnsent}>
        <PopupContext value={popup}>{children}</PopupContext>
      </MarkUnsentContext>
    </BaseAlertDialog.Root>
  )
}

/**
 * `ref` is left out of the props because the dialog needs it for its own lookup; it is also set
 * after `others`. `initialFocus` is set before them, so a caller can replace it.
 */
export function AlertDialogPopup({ style, ...others }: Omit<Styled<BaseAlertDialog.Popup.Props>, 'ref'>) {
  const popup = use(PopupContext)
  return (
    <ModalPanel
      initialFocus={() => focusFirstField(popup?.current ?? null)}
      {...others}
      ref={popup}
      style={[styles.popup, style]}
    />
  )
}

export function AlertDialogFooter({ style, ...others }: Styled<ComponentPropsWithRef<'div'>>) {
  return <div {...others} {...stylex.props(styles.footer, toastDialogGround, style)} />
}

const styles = stylex.create({
  popup: {
    gap: spacing.md,
    width: '100%',
    maxWidth: 420,
    maxHeight: '100%',
    padding: spacing.xl,
    overflow: 'auto',
    overflowWrap: 'anywhere',
  },
  footer: { display: 'flex', justifyContent: 'flex-end', gap: spacing.md, marginTop: spacing.md },
})
