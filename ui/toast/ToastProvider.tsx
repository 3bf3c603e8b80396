import { useMemo, type ReactNode } from 'react'
import { Toast as BaseToast } from '@base-ui/react/toast'
import * as stylex from '@stylexjs/stylex'
import { floatingRoom } from '../floating/floating.stylex'
import { spacing } from '../tokens.stylex'
import { ToastManagerContext, type ToastManager } from './toastManager.ts'
import { ToastView } from './ToastView.tsx'

/** The style of what else floats in the toasts' corner: they stand on top of it. */
export const toastGround = stylex.create({ ground: { anchorName: '--toast-ground' } }).ground

/** The same for the buttons of a dialog: after a failure one of them is pressed again. A closing dialog needs no room. */
export const toastDialogGround = stylex.create({
  ground: { anchorName: { default: '--toast-dialog', ':is([data-closed] *)': 'none' } },
}).ground

/** Holds a window's toasts and the region in its bottom corner that shows them. */
export function ToastProvider({ children }: { children: ReactNode }) {
  return (
    <BaseToast.Provider limit={SHOWN}>
      <ManagerProvider>{children}</ManagerProvider>
      <BaseToast.Portal>
        <BaseToast.Viewport data-toasts popover="manual" ref={raise} {...stylex.props(styles.region)}>
          <ToastList />
        </BaseToast.Viewport>
      </BaseToast.Portal>
    </BaseToast.Provider>
  )
}

/** Into the browser's top layer: only from there can it stand on what comes after it, such as a dialog. */
const raise = (region: HTMLElement | null) => region?.showPopover()

function ManagerProvider({ children }: { children: ReactNode }) {
  const { add, close } = BaseToast.useToastManager()
  const manager = useMemo<ToastManager>(
    // Failures are read out at once; the rest waits until the screen reader is silent.
    () => ({ add: (toast) => add({ ...toast, priority: toast.type === 'danger' ? 'high' : 'low' }), close }),
    [add, close],
  )
  return <ToastManagerContext value={manager}>{children}</ToastManagerContext>
}

/** For a window too small for them, which makes room while there are any. */
export const useHasToasts = (): boolean => BaseToast.useToastManager().toasts.length > 0

/** As many as fit into a low window. A hundred would freeze it. */
const SHOWN = 4

function ToastList() {
  const { toasts } = BaseToast.useToastManager()
  return toasts.slice(0, SHOWN).map((toast) => <ToastView key={toast.id} toast={toast} />)
}

const WIDTH = `min(360px, 100vw - 2 * ${spacing.xl})`
/** A toast with a line or two of description, and the gap under it. */
const ROOM = '120px'
// A dialog stands in the middle. Its buttons are only in the way when they reach under the toasts, both sideways and
// downwards: each of the two differences is then positive, and large enough to leave the choice to the buttons' top.
const reachesAside = `(anchor-size(--toast-dialog width, 0px) / 2 + ${WIDTH} + ${spacing.xl} - 50vw) * 999`
const reachesDown = `(${ROOM} - anchor(--toast-dialog bottom, ${ROOM})) * 999`
const dialogTop = `clamp(0px, min(${reachesAside}, ${reachesDown}), anchor(--toast-dialog top, 0px))`
// The recorder's card stands in the middle, too.
const cardReaches = `(anchor-size(--recorder-card width, 0px) / 2 + ${WIDTH} + ${spacing.xl} - 50vw) * 999`
const cardTop = `clamp(0px, ${cardReaches}, anchor(--recorder-card top, 0px))`

const styles = stylex.create({
  // The newest toast stands on top, so that none moves from under the pointer when the next one comes.
  region: {
    display: 'flex',
    flexDirection: 'column',
    position: 'fixed',
    inset: 'auto',
    insetInlineEnd: spacing.xl,
    bottom: `calc(max(anchor(--toast-ground top, 0px), ${floatingRoom.corner}, ${cardTop}, ${dialogTop}) + ${spacing.xl})`,
    width: WIDTH,
    margin: 0,
    padding: 0,
    overflow: 'visible',
    borderWidth: 0,
    backgroundColor: 'transparent',
    outline: 'none',
  },
})
