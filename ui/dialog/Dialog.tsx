import type { ComponentPropsWithRef } from 'react'
import { Dialog as BaseDialog } from '@base-ui/react/dialog'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../button/Button.tsx'
import { Form, type FormProps } from '../field/Form.tsx'
import { typographyStyles, type Styled } from '../scales.ts'
import { ScrollArea, type ScrollAreaProps } from '../scroll-area/ScrollArea.tsx'
import { colors, layers, motion, radii, shadows, spacing } from '../tokens.stylex'

export const Dialog = BaseDialog.Root
export const DialogTrigger = BaseDialog.Trigger
export const DialogClose = BaseDialog.Close

export type DialogPopupProps = Styled<BaseDialog.Popup.Props> & {
  size?: 'sm' | 'md' | 'lg'
  /** Without it the content has to bring a way to close. */
  showCloseButton?: boolean
}

export function DialogPopup({ size = 'sm', showCloseButton = true, style, children, ...others }: DialogPopupProps) {
  return (
    <BaseDialog.Portal>
      <BaseDialog.Backdrop {...stylex.props(styles.backdrop)} />
      <BaseDialog.Popup
        {...others}
        {...stylex.props(
          typographyStyles.body2,
          styles.panel,
          panelSizes[size],
          showCloseButton && styles.closable,
          style,
        )}
      >
        {children}
        {showCloseButton && (
          <DialogClose
            render={<Button variant="ghost" size="sm" Icon={XIcon} aria-label="Close" style={styles.closeButton} />}
          />
        )}
      </BaseDialog.Popup>
    </BaseDialog.Portal>
  )
}

export type DialogSectionProps = Styled<ComponentPropsWithRef<'div'>>

export function DialogHeader({ style, ...others }: DialogSectionProps) {
  return <div {...others} {...stylex.props(styles.header, style)} />
}

export function DialogTitle({ style, ...others }: Styled<BaseDialog.Title.Props>) {
  return <BaseDialog.Title {...others} {...stylex.props(typographyStyles.heading3, styles.title, style)} />
}

export function DialogDescription({ style, ...others }: Styled<BaseDialog.Description.Props>) {
  return <BaseDialog.Description {...others} {...stylex.props(typographyStyles.body2, styles.description, style)} />
}

/** What scrolls when the window is too low for the dialog. */
export function DialogBody({ style, children, ...others }: ScrollAreaProps) {
  return (
    <ScrollArea {...others} style={[styles.body, style]}>
      <div {...stylex.props(typographyStyles.body2, styles.content)}>{children}</div>
    </ScrollArea>
  )
}

export function DialogFooter({ style, ...others }: DialogSectionProps) {
  return <div {...others} {...stylex.props(styles.footer, style)} />
}

/** One form over body and footer, so that the footer's button submits the fields of the body. */
export function DialogForm<Values extends Record<string, unknown> = Record<string, unknown>>({
  style,
  ...others
}: FormProps<Values>) {
  return <Form {...others} style={[styles.form, style]} />
}

const moving = ':is([data-starting-style], [data-ending-style])'

const styles = stylex.create({
  backdrop: {
    position: 'fixed',
    inset: 0,
    zIndex: layers.zIndexBackdrop,
    backgroundColor: colors.bgOverlay,
    opacity: { default: 1, [moving]: 0 },
    transitionProperty: 'opacity',
    transitionDuration: motion.durationNormal,
    transitionTimingFunction: motion.easingOut,
  },
  panel: {
    position: 'fixed',
    top: '50%',
    left: '50%',
    zIndex: layers.zIndexModal,
    display: 'flex',
    flexDirection: 'column',
    boxSizing: 'border-box',
    width: `calc(100vw - 2 * ${spacing.xl})`,
    maxHeight: `calc(100dvh - 2 * ${spacing.xl3})`,
    overflow: 'hidden',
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
  closable: { '--dialog-close-width': '28px' },
  closeButton: { position: 'absolute', top: spacing.md, insetInlineEnd: spacing.md },
  header: {
    display: 'flex',
    flexDirection: 'column',
    flexShrink: 0,
    gap: spacing.xs,
    paddingTop: spacing.xl,
    paddingBottom: spacing.md,
    paddingInlineStart: spacing.xl,
    // A long title ends before the close button.
    paddingInlineEnd: `calc(${spacing.xl} + var(--dialog-close-width, 0px))`,
    overflowWrap: 'anywhere',
  },
  title: { color: colors.textPrimary },
  description: { color: colors.textSecondary },
  body: { display: 'flex', flexDirection: 'column', flexGrow: 1, flexShrink: 1, minHeight: 0 },
  content: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.xl,
    paddingBlock: spacing.md,
    paddingInline: spacing.xl,
    color: colors.textSecondary,
  },
  footer: {
    display: 'flex',
    justifyContent: 'flex-end',
    flexShrink: 0,
    gap: spacing.md,
    paddingTop: spacing.md,
    paddingBottom: spacing.xl,
    paddingInline: spacing.xl,
  },
  form: { display: 'flex', flexDirection: 'column', flexGrow: 1, flexShrink: 1, minHeight: 0, overflow: 'hidden' },
})

const panelSizes = stylex.create({
  sm: { maxWidth: 440 },
  md: { maxWidth: 560 },
  lg: { maxWidth: 680 },
})
