import { useMemo, type ReactNode } from 'react'
import { Toast as BaseToast } from '@base-ui/react/toast'
import * as stylex from '@stylexjs/stylex'
import { layers, spacing } from '../tokens.stylex'
import { ToastManagerContext, type ToastManager } from './toast-manager.ts'
import { ToastView } from './ToastView.tsx'

/** The style of what else floats in the toasts' corner: they stand on top of it. */
export const toastGround = stylex.create({ ground: { anchorName: '--toast-ground' } }).ground

/** The same for where one writes at the window's end: of a text that couldn't be sent the toast mustn't hide the button. */
export const toastWritingGround = stylex.create({ ground: { anchorName: '--toast-writing' } }).ground

/** Holds a window's toasts and the region in its bottom corner that shows them. */
export function ToastProvider({ children }: { children: ReactNode }) {
  return (
    <BaseToast.Provider>
      <ManagerProvider>{children}</ManagerProvider>
      <BaseToast.Portal>
        <BaseToast.Viewport {...stylex.props(styles.region)}>
          <ToastList />
        </BaseToast.Viewport>
      </BaseToast.Portal>
    </BaseToast.Provider>
  )
}

function ManagerProvider({ children }: { children: ReactNode }) {
  const { add, close } = BaseToast.useToastManager()
  const manager = useMemo<ToastManager>(
    // Failures are read out at once; the rest waits until the screen reader is silent.
    () => ({ add: (toast) => add({ ...toast, priority: toast.type === 'danger' ? 'high' : 'low' }), close }),
    [add, close],
  )
  return <ToastManagerContext value={manager}>{children}</ToastManagerContext>
}

function ToastList() {
  const { toasts } = BaseToast.useToastManager()
  return toasts.map((toast) => <ToastView key={toast.id} toast={toast} />)
}

const styles = stylex.create({
  region: {
    position: 'fixed',
    insetInlineEnd: spacing.xl,
    bottom: `calc(max(anchor(--toast-ground top, 0px), anchor(--toast-writing top, 0px)) + ${spacing.xl})`,
    zIndex: layers.zIndexToast,
    width: `min(360px, calc(100vw - 2 * ${spacing.xl}))`,
    outline: 'none',
  },
})
