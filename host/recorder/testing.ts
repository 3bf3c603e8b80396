import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import tls from 'node:tls'
import { i18n } from '@lingui/core'
import { afterAll, afterEach, beforeAll, beforeEach, vi } from 'vitest'
import type { ApiClient } from '~/api/client.ts'
import type { Recording } from '~/api/records.ts'
import { startService, type Service } from '~/service/index.ts'
import { clientOf } from '~/service/testing.ts'
import type { SocketTokens } from '../sockets/bearerSocket.ts'
import type { SOCKET_TIMING } from '../sockets/ReconnectingSocket.ts'

/** Quick enough for a test to sit out every wait, and slow enough for a busy machine. */
export const QUICK: typeof SOCKET_TIMING = { backoffBaseMs: 5, backoffCapMs: 50, heartbeatMs: 100, silenceMs: 400 }

// A busy machine must not fail a test.
vi.setConfig({ testTimeout: 20_000 })
export const eventually = <Result>(check: () => Result | Promise<Result>) => vi.waitFor(check, { timeout: 8000 })

export interface Ground {
  service: Service
  /** A new one for each test. */
  folder: string
  client: ApiClient
  auth: SocketTokens
}

/** The service, someone who is signed in to it, and a folder. */
export function prepareGround(userId = 'linh'): Ground {
  const ground = {} as Ground
  beforeAll(async () => {
    i18n.loadAndActivate({ locale: 'en', messages: {} })
    ground.service = await startService()
    // Only the start of a process can tell Node whom to trust.
    const { cert: ca } = ground.service.certificate
    const { connect } = tls
    tls.connect = ((options: tls.ConnectionOptions) => connect({ ...options, ca })) as typeof tls.connect
  })
  beforeEach(async () => {
    ground.folder = await mkdtemp(path.join(tmpdir(), 'recorder-'))
    ground.client = clientOf(ground.service, userId)
    ground.auth = ground.client.getConfig().auth!
  })
  afterEach(async () => {
    vi.restoreAllMocks()
    ground.service.faults.clear()
    ground.service.streams.orders = {}
    await rm(ground.folder, { recursive: true })
  })
  afterAll(() => ground.service.close())
  return ground
}

export const workspaceOf = ({ service }: Ground) => service.data.workspaces[0]!.id

export const isLive = ({ service }: Ground, { id }: Pick<Recording, 'id'>) =>
  service.data.recordings.find((recording) => recording.id === id)?.is_live
