/*
 * Builds modal dialogs from Base UI's parts and decides when a request to close is turned down.
 * The root asks a guard about unsent input and hands the guard's setter down through context,
 * while the popup spreads the props of `useTypingMark` unless its content saves itself. Inside the
 * panel, header and footer keep their height, and the body takes what is left and scrolls.
 */
import { useRef, type ComponentPropsWithRef } from 'react'
import { Dialog as BaseDialog } from '@base-ui/react/dialog'
import { XIcon } from '@phosphor-icons/react/X'
import { msg } from '@lingui/core/macro'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../button/Button.tsx'
import { Form, type FormProps } from '../field/Form.tsx'
import { typographyStyles, type Styled } from '../scales.ts'
import { ScrollArea, type ScrollAreaProps } from '../scroll-area/ScrollArea.tsx'
import { colors, sizes, spacing } from '../tokens.stylex'
import { toastDialogGround } from '../toast/ToastProvider.tsx'
import { focusFirstField } from './firstField.ts'
import { ModalPanel } from './ModalPanel.tsx'
import { MarkUnsentContext, useTypingMark, useUnsentGuard } from './unsentDialog.ts'
import { useKitText } from '../useKitText.ts'

export function Dialog<Payload>({ open, onOpenChange, ...others }: BaseDialog.Root.Props<Payload>) {
  const { setUnsent, staysOpen } = useUnsentGuard(open)
  return (
    <MarkUnsentContext value={setUnsent}>
      <BaseDialog.Root
        {...others}
        open={open}
        onOpenChange={(next, details) => {
          // The second click of a double click on what has opened it lands beside it.
          const isSecondClick =
            details.reason === 'outside-press' && details.event instanceof MouseEvent && details.event.detail > 1
          // Must come first: a cancelled change keeps the dialog as it is, leaves the unsent mark
          // alone and isn't reported to the caller.
          if (isSecondClick || staysOpen(details)) return details.cancel()
          // Only a dialog that holds its own state is sure to close now. Where the caller holds
          // `open`, it may still ignore the request, and the mark must not be lost by then.
          if (!next && open === undefined) setUnsent(false)
          onOpenChange?.(next, details)
        }}
      />
    </MarkUnsentContext>
  )
}

/**
 * Both are passed on without styles. A caller gives them a look through `render`, as the close
 * button in `DialogPopup` does.
 */
export const DialogTrigger = BaseDialog.Trigger
export const DialogClose = BaseDialog.Close

export type DialogPopupProps = Styled<BaseDialog.Popup.Props> & {
  size?: 'sm' | 'md' | 'lg'
  /** Without it the content has to bring a way to close. */
  showCloseButton?: boolean
  /** What is typed in it is saved without being sent, so that closing it loses nothing. */
  savesItself?: boolean
}

export function DialogPopup({
  size = 'sm',
  showCloseButton = true,
  savesItself = false,
  style,
  children,
  ...others
}: DialogPopupProps) {
  const text = useKitText()
  // Called whether or not it is needed, since hooks may not depend on a condition. `savesItself`
  // only decides if the result is spread.
  const typingMark = useTypingMark()
  // Still null during the first render, so `initialFocus` gets a function that reads it once the
  // panel exists.
  const panel = useRef<HTMLDivElement>(null)
  // `others` follows the default focus and the typing mark, so a caller's prop of the same name
  // replaces them. The close button comes after the children and is therefore last in the tab
  // order.
  return (
    <ModalPanel
      ref={panel}
      initialFocus={() => focusFirstField(panel.current)}
      {...(!savesItself && typingMark)}
      {...others}
      style={[styles.panel, panelSizes[size], style]}
    >
      {children}
      {showCloseButton && (
        <DialogClose
          render={
            <Button variant="ghost" size="sm" Icon={XIcon} aria-label={text(msg`Close`)} style={styles.closeButton} />
          }
        />
      )}
    </ModalPanel>
  )
}

export type DialogSectionProps = Styled<ComponentPropsWithRef<'div'>>

export function DialogHeader({ style, ...others }: DialogSectionProps) {
  // In StyleX the later style wins, so the caller's `style` stands last and can override the
  // header's own. The other parts keep this order too.
  return <div {...others} {...stylex.props(styles.header, style)} />
}

export function DialogTitle({ style, ...others }: Styled<BaseDialog.Title.Props>) {
  // Base UI names the popup after this element, and describes it by `DialogDescription`. Plain
  // elements in their place would leave it without either for screen readers.
  return <BaseDialog.Title {...others} {...stylex.props(typographyStyles.heading3, styles.title, style)} />
}

export function DialogDescription({ style, ...others }: Styled<BaseDialog.Description.Props>) {
  return <BaseDialog.Description {...others} {...stylex.props(typographyStyles.body2, styles.description, style)} />
}

/** What scrolls when the window is too low for the dialog. */
export function DialogBody({ style, children, ...others }: ScrollAreaProps) {
  // The caller's `style` goes to the outer area that limits the height. The padding sits on the
  // inner element, so it scrolls along with the content.
  return (
    <ScrollArea {...others} style={[styles.body, style]}>
      <div {...stylex.props(typographyStyles.body2, styles.content)}>{children}</div>
    </ScrollArea>
  )
}

export function DialogFooter({ style, ...others }: DialogSectionProps) {
  return <div {...others} {...stylex.props(styles.footer, toastDialogGround, style)} />
}

/** One form over body and footer, so that the footer's button submits the fields of the body. */
export function DialogForm<Values extends Record<string, unknown> = Record<string, unknown>>({
  style,
  ...others
}: FormProps<Values>) {
  return <Form {...others} style={[styles.form, style]} />
}

/**
 * The panel is capped by the window, and form and body may shrink below their content because of
 * `minHeight: 0`. If the body couldn't, a long text could push the footer out of the panel, where
 * `overflow: hidden` would cut it off.
 */
const styles = stylex.create({
  panel: {
    width: `calc(100vw - 2 * ${spacing.xl})`,
    maxHeight: `calc(100dvh - 2 * ${spacing.xl3})`,
    overflow: 'hidden',
  },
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
    paddingInlineEnd: `calc(${spacing.xl} + ${sizes.controlSm})`,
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

/**
 * Upper limits, not widths: the panel fills the window less its margins until it reaches one. In a
 * window 500 pixels wide, `md` and `lg` look the same.
 */
const panelSizes = stylex.create({
  sm: { maxWidth: 440 },
  md: { maxWidth: 560 },
  lg: { maxWidth: 680 },
})
