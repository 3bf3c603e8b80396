import { app, pushNotifications } from 'electron'
import type { ApiClient } from '~/api/client.ts'
import { hostApi } from '~/api/endpoints.ts'

/** Has the service send push notifications to this device, and stop it again. */
export class PushRegistrar {
  readonly #client: ApiClient
  #token: string | null = null

  constructor(client: ApiClient) {
    this.#client = client
  }

  /** Apple's push service only knows the packaged application. */
  get available(): boolean {
    return process.platform === 'darwin' && app.isPackaged
  }

  async register(): Promise<void> {
    const token = await pushNotifications.registerForAPNSNotifications()
    await hostApi.registerPushDevice({ client: this.#client, body: { platform: 'macos', token }, throwOnError: true })
    this.#token = token
  }

  async unregister(signal?: AbortSignal): Promise<void> {
    const token = this.#token
    if (!token) return
    await hostApi.unregisterPushDevice({ client: this.#client, body: { token }, signal, throwOnError: true })
    this.#token = null
  }

  /** On this device alone. */
  stop(): void {
    if (this.available) pushNotifications.unregisterForAPNSNotifications()
    this.#token = null
  }
}
