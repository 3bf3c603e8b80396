/*
 * Holds the push status of this device and offers it to components through a context. On mount,
 * and when push becomes available, it reads the system permission and brings registration, stored
 * choice and status into line with it. User actions go through one guarded path that reports
 * failures to onError, while storage events carry the choice over from other windows. The platform
 * work itself comes in as options.
 */
import { createContext, useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react'
import { useRequiredContext } from '../../core/useRequiredContext.ts'

export type PushNotificationStatus = 'loading' | 'unsupported' | 'blocked' | 'off' | 'on'
export type PushPermission = 'granted' | 'blocked' | 'unsupported'
export type PushOperation = 'refresh' | 'enable' | 'disable'

interface PushNotificationOptions {
  storage: { get(key: string): string | null; set(key: string, value: string): void }
  /** Whether this device and build can receive any. */
  available: boolean
  getPermission(): Promise<PushPermission>
  requestPermission(): Promise<PushPermission>
  /** False when the device can't receive any after all. */
  register(): Promise<boolean>
  unregister(): Promise<void>
  onChange?(enabled: boolean): void
  onError?(operation: PushOperation, error: unknown): void
}

interface PushNotifications {
  status: PushNotificationStatus
  /** Push is being turned on or off. */
  pending: boolean
  enable(): Promise<void>
  disable(): Promise<void>
  toggle(): Promise<void>
  refresh(): Promise<void>
}

const PushNotificationContext = createContext<PushNotifications | null>(null)

export const usePushNotification = () =>
  useRequiredContext(PushNotificationContext, 'usePushNotification', 'PushNotificationProvider')

/** The user's choice for this device, shared by all windows. Without one, push is turned on when it can be. */
const CHOICE_KEY = 'push_notifications_enabled'
const [ON, OFF] = ['1', '0']

export function PushNotificationProvider({ children, ...options }: PushNotificationOptions & { children: ReactNode }) {
  const value = usePushNotificationState(options)
  return <PushNotificationContext value={value}>{children}</PushNotificationContext>
}

function usePushNotificationState(options: PushNotificationOptions): PushNotifications {
  const { storage, available, getPermission, requestPermission, register, unregister, onChange, onError } = options
  const [known, setStatus] = useState<PushNotificationStatus>('loading')
  // Derived rather than stored, so a refresh or a storage event can't make an unavailable device
  // look 'on'.
  const status = available ? known : 'unsupported'
  const [pending, setPending] = useState(false)
  const busy = useRef(false)

  // The choice is stored after register has answered true. With false the old choice stays and the
  // status becomes 'unsupported'; if register rejects, neither changes.
  const turnOn = async () => {
    const registered = await register()
    if (registered) storage.set(CHOICE_KEY, ON)
    setStatus(registered ? 'on' : 'unsupported')
    return registered
  }
  // Leaves the status to the caller, because adopt needs 'blocked' to stay while disable wants
  // 'off'. If unregister rejects, the stored choice stays as it was.
  const turnOff = async () => {
    await unregister()
    storage.set(CHOICE_KEY, OFF)
  }

  const adopt = async (permission: PushPermission) => {
    const choice = storage.get(CHOICE_KEY)
    if (permission !== 'granted') {
      setStatus(permission)
      // A stored '1' becomes '0', so push stays off when permission returns, until somebody
      // enables it. Where nobody chose, nothing is stored, and a later refresh with permission
      // granted turns push on.
      if (permission === 'blocked' && choice === ON) await turnOff()
    } else if (choice === OFF) setStatus('off')
    else await turnOn()
  }
  const failRefresh = (error: unknown) => {
    onError?.('refresh', error)
    // A failed refresh ends 'loading' but keeps a status that is already known: 'on' stays 'on'.
    setStatus((current) => (current === 'loading' ? 'off' : current))
  }
  const refresh = async () => {
    if (available) await getPermission().then(adopt).catch(failRefresh)
  }
  // The effect event sees the options of the latest render, so the effect can depend on available
  // alone and doesn't run again for each new callback.
  const refreshWhenAvailable = useEffectEvent(refresh)
  useEffect(() => {
    if (available) void refreshWhenAvailable()
  }, [available])
  useEffect(() => {
    const followOtherWindows = ({ key, newValue }: StorageEvent) => {
      if (key === CHOICE_KEY) setStatus(newValue === ON ? 'on' : 'off')
    }
    window.addEventListener('storage', followOtherWindows)
    return () => window.removeEventListener('storage', followOtherWindows)
  }, [])

  /** One change at a time, however often the user presses. */
  const change = async (operation: PushOperation, action: () => Promise<void>) => {
    // A ref, because a second press in the same render would still see pending as false in its
    // closure.
    if (busy.current || !available) return
    busy.current = true
    setPending(true)
    try {
      await action()
    } catch (error) {
      onError?.(operation, error)
    }
    // Reached after a caught failure too, so an error from the action doesn't lock out the next
    // press.
    busy.current = false
    setPending(false)
  }
  const enable = () =>
    change('enable', async () => {
      const permission = await requestPermission()
      if (permission !== 'granted') setStatus(permission)
      else if (await turnOn()) onChange?.(true)
    })
  const disable = () =>
    change('disable', async () => {
      await turnOff()
      setStatus('off')
      onChange?.(false)
    })

  // Every status but 'on' toggles to enable, so pressing while 'blocked' requests the permission
  // again.
  return { status, pending, enable, disable, toggle: status === 'on' ? disable : enable, refresh }
}
