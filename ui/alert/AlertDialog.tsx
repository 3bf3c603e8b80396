import {
  createContext,
  use,
  useRef,
  type ComponentPropsWithRef,
  type ReactElement,
  type ReactNode,
  type RefObject,
} from 'react'
import { AlertDialog as BaseAlertDialog } from '@base-ui/react/alert-dialog'
import * as stylex from '@stylexjs/stylex'
import { typographyStyles, type Styled } from '../scales.ts'
import { colors, layers, motion, radii, shadows, spacing } from '../tokens.stylex'

const PopupContext = createContext<RefObject<HTMLDivElement | null> | null>(null)

export type AlertDialogProps = {
  open: boolean
  onOpenChange: (open: boolean, details: BaseAlertDialog.Root.ChangeEventDetails) => void
  children: ReactNode
}

/** The confirmation before an action that can't be undone. It stays open while one of its buttons is busy. */
export function AlertDialog({ open, onOpenChange, children }: AlertDialogProps) {
  const popup = useRef<HTMLDivElement>(null)
  const handleOpenChange: AlertDialogProps['onOpenChange'] = (next, details) => {
    const busy = popup.current?.querySelector('[data-loading]')
    if (details.reason === 'escape-key' && busy) details.cancel()
    else onOpenChange(next, details)
  }
  return (
    <BaseAlertDialog.Root open={open} onOpenChange={handleOpenChange}>
      <PopupContext value={popup}>{children}</PopupContext>
    </BaseAlertDialog.Root>
  )
}

export function AlertDialogPopup({ style, ...others }: Omit<Styled<BaseAlertDialog.Popup.Props>, 'ref'>) {
  const popup = use(PopupContext)
  return (
    <BaseAlertDialog.Portal>
      <BaseAlertDialog.Backdrop forceRender {...stylex.props(styles.backdrop)} />
      <BaseAlertDialog.Popup {...others} ref={popup} {...stylex.props(typographyStyles.body2, styles.popup, style)} />
    </BaseAlertDialog.Portal>
  )
}

export function AlertDialogTitle({ style, ...others }: Styled<BaseAlertDialog.Title.Props>) {
  return <BaseAlertDialog.Title {...others} {...stylex.props(typographyStyles.heading3, styles.title, style)} />
}

export function AlertDialogDescription({ style, ...others }: Styled<BaseAlertDialog.Description.Props>) {
  return (
    <BaseAlertDialog.Description {...others} {...stylex.props(typographyStyles.body2, styles.description, style)} />
  )
}

export function AlertDialogFooter({ style, ...others }: Styled<ComponentPropsWithRef<'div'>>) {
  return <div {...others} {...stylex.props(styles.footer, style)} />
}

/** Closes the dialog; `render` is the button to show. */
export function AlertDialogClose(props: { render: ReactElement }) {
  return <BaseAlertDialog.Close {...props} />
}

const moving = ':is([data-starting-style], [data-ending-style])'

const styles = stylex.create({
  backdrop: {
    position: 'fixed',
    inset: 0,
    // A confirmation over a dialog covers that dialog too.
    zIndex: { default: layers.zIndexBackdrop, ':has(~ [data-nested])': layers.zIndexModal },
    backgroundColor: colors.bgOverlay,
    opacity: { default: 1, [moving]: 0 },
    transitionProperty: 'opacity',
    transitionDuration: motion.durationNormal,
    transitionTimingFunction: motion.easingOut,
  },
  popup: {
    position: 'fixed',
    top: '50%',
    left: '50%',
    zIndex: layers.zIndexModal,
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.md,
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: 420,
    maxHeight: '100%',
    padding: spacing.xl,
    overflow: 'auto',
    overflowWrap: 'anywhere',
    outline: 'none',
    backgroundColor: colors.bgElevated,
    color: colors.textPrimary,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.xl2,
    boxShadow: shadows.shadowXl,
    opacity: { default: 1, [moving]: 0 },
    transform: { default: 'translate(-50%, -50%)', [moving]: 'translate(-50%, -48%) scale(0.96)' },
    transitionProperty: 'opacity, transform',
    transitionDuration: motion.durationNormal,
    transitionTimingFunction: motion.easingOut,
  },
  title: { color: colors.textPrimary },
  description: { color: colors.textSecondary },
  footer: { display: 'flex', justifyContent: 'flex-end', gap: spacing.md, marginTop: spacing.md },
})
