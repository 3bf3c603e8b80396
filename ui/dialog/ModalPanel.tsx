import { useState, type MouseEvent } from 'react'
import { Dialog as BaseDialog } from '@base-ui/react/dialog'
import * as stylex from '@stylexjs/stylex'
import { enterList } from '../focus/enterList.ts'
import { ignoreWhileClosing } from '../popover/ignoreWhileClosing.ts'
import { fadeStyles } from '../popover/popupMenuStyles.ts'
import { typographyStyles, type Styled } from '../scales.ts'
import { colors, layers, motion, radii, shadows } from '../tokens.stylex'
import { DialogHost } from './DialogHost.tsx'

type ModalPanelProps = Styled<BaseDialog.Popup.Props>

/** The panel in the middle of the window over a darkened page: what dialogs and confirmations have in common. */
export const ModalPanel = (props: ModalPanelProps) => (
  <BaseDialog.Portal>
    <BaseDialog.Backdrop forceRender onMouseDown={keepPress} {...stylex.props(styles.backdrop)} />
    <Panel {...props} />
  </BaseDialog.Portal>
)

/** Exists while the dialog is open. */
function Panel({ style, children, ...others }: ModalPanelProps) {
  // A letter has opened it there. By itself the dialog would lead back to the page's first control.
  const [page] = useState(() => document.querySelector<HTMLElement>('main:focus'))
  const returnToPage = () => {
    page!.focus({ preventScroll: true, focusVisible: false })
    return false
  }
  return (
    <BaseDialog.Popup
      // The window doesn't hear arrow keys from a dialog.
      onKeyDown={enterList}
      {...others}
      {...(page && { finalFocus: returnToPage })}
      {...ignoreWhileClosing}
      {...stylex.props(typographyStyles.body2, fadeStyles.normal, styles.panel, style)}
    >
      <DialogHost>{children}</DialogHost>
    </BaseDialog.Popup>
  )
}

/** A press beside the panel would take the focus out of its fields, and the second one of a double click hit the page. */
function keepPress(event: MouseEvent<HTMLElement>) {
  event.preventDefault()
  event.currentTarget.style.pointerEvents = 'auto'
}

const moving = ':is([data-starting-style], [data-ending-style])'

const styles = stylex.create({
  backdrop: {
    position: 'fixed',
    inset: 0,
    // A dialog over a dialog covers that one too.
    zIndex: { default: layers.zIndexBackdrop, ':has(~ [data-nested])': layers.zIndexModal },
    backgroundColor: colors.bgOverlay,
    // What is done next in the page needn't wait until it has faded away.
    pointerEvents: { default: 'auto', ':is([data-closed])': 'none' },
    opacity: { default: 1, [moving]: 0 },
    transitionProperty: 'opacity',
    transitionDuration: motion.durationNormal,
    transitionTimingFunction: motion.easingOut,
  },
  panel: {
    position: 'fixed',
    inset: 0,
    zIndex: layers.zIndexModal,
    display: 'flex',
    flexDirection: 'column',
    boxSizing: 'border-box',
    height: 'fit-content',
    margin: 'auto',
    outline: 'none',
    // A high one reaches over the title bar, where a press would move the window.
    WebkitAppRegion: 'no-drag',
    backgroundColor: colors.bgElevated,
    color: colors.textPrimary,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.xl2,
    boxShadow: shadows.shadowXl,
    opacity: { default: 1, [moving]: 0 },
    transform: { default: null, [moving]: 'translateY(2%) scale(0.96)' },
    transitionProperty: 'opacity, transform',
    transitionTimingFunction: motion.easingOut,
  },
})
