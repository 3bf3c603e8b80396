import { createContext, use, useCallback, useId, useLayoutEffect, useState, type ReactNode } from 'react'
import { UnsentDialogContext } from './unsentDialog.ts'

interface Hosted {
  dialog: ReactNode
  /** What has opened it is gone. */
  isLeft: boolean
}

type HostedDialogs = Readonly<Record<string, Hosted>>

const without = (dialogs: HostedDialogs, id: string): HostedDialogs =>
  Object.fromEntries(Object.entries(dialogs).filter(([other]) => other !== id))

interface Host {
  show: (id: string, dialog: ReactNode) => void
  leave: (id: string) => void
  remove: (id: string) => void
  /** Removes it if nobody is left who could open it again. */
  close: (id: string) => void
}

const createHost = (change: (next: (dialogs: HostedDialogs) => HostedDialogs) => void): Host => ({
  show: (id, dialog) => change((dialogs) => ({ ...dialogs, [id]: { dialog, isLeft: false } })),
  leave: (id) => change((dialogs) => (dialogs[id] ? { ...dialogs, [id]: { ...dialogs[id], isLeft: true } } : dialogs)),
  remove: (id) => change((dialogs) => without(dialogs, id)),
  close: (id) => change((dialogs) => (dialogs[id]?.isLeft ? without(dialogs, id) : dialogs)),
})

const HostContext = createContext<Host | null>(null)

/**
 * Shows the dialogs of all that stands in it. A row, section or page may go at any time, when its list is read again or a
 * colleague deletes something: a dialog with something unsent in it stays until it is closed.
 */
export function DialogHost({ children }: { children: ReactNode }) {
  const [dialogs, setDialogs] = useState<HostedDialogs>({})
  const [host] = useState(() => createHost(setDialogs))
  return (
    <HostContext value={host}>
      {children}
      {Object.entries(dialogs).map(([id, { dialog, isLeft }]) => (
        <HostedDialog key={id} isLeft={isLeft} remove={() => host.remove(id)}>
          {dialog}
        </HostedDialog>
      ))}
    </HostContext>
  )
}

interface HostedDialogProps {
  isLeft: boolean
  remove: () => void
  children: ReactNode
}

function HostedDialog({ isLeft, remove, children }: HostedDialogProps) {
  const holdPage = use(UnsentDialogContext)
  const [isUnsent, setUnsent] = useState(false)
  const hold = useCallback(() => {
    const release = holdPage()
    setUnsent(true)
    return () => {
      setUnsent(false)
      release()
    }
  }, [holdPage])
  useLayoutEffect(() => {
    if (isLeft && !isUnsent) remove()
  })
  return <UnsentDialogContext value={hold}>{children}</UnsentDialogContext>
}

/** The place of one dialog in the host around it. Without a host it stands where it is drawn. */
export function useDialogPlace() {
  const host = use(HostContext)
  const id = useId()
  return { host, id, onClose: () => host?.close(id) }
}

export interface PlacedDialogProps {
  place: ReturnType<typeof useDialogPlace>
  children: ReactNode
}

export function PlacedDialog({ place: { host, id }, children }: PlacedDialogProps) {
  useLayoutEffect(() => host?.show(id, children), [host, id, children])
  useLayoutEffect(() => () => host?.leave(id), [host, id])
  return host ? null : children
}
