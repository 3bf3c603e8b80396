import { tmpdir } from 'node:os'
import path from 'node:path'

/** What a start decides for the runtime; `npm start` and the tests hand it over in the environment. */
export interface RuntimeOptions {
  /** The application, as Electron takes it from its `package.json`. */
  name: string
  version: string
  /** The folder for the application's data, the browser's profile included. */
  userData: string
  headless: boolean
  /** The system that the application sees. */
  platform: NodeJS.Platform
  packaged: boolean
  /** The languages that the user has set in the system, the preferred one first. */
  languages: string[]
  /** Whether the system prefers dark colours. */
  dark: boolean
  /** What macOS says of the notification whose click has started the application. */
  launchInfo: Record<string, unknown>
  /** Without one, Linux has nothing to keep secrets with. */
  keyring: boolean
  /** Files with the certificate of `https://tavrin`, where the pages stand, and its key. */
  certificate: { cert: string; key: string }
  /** The system's proxy, as `host:port`; none when empty. */
  proxy: string
  browserArguments: string[]
  /** Lets other programs drive the pages, and the test that started this process command it. */
  test: boolean
}

export const OPTIONS_VARIABLE = 'TAVRIN_RUNTIME'

const systemLanguage = () => Intl.DateTimeFormat().resolvedOptions().locale

/** Unit tests import host modules without any of this, so each option has a value that harms nothing. */
export const options: RuntimeOptions = {
  name: 'Tavrin',
  version: '0.0.0',
  userData: path.join(tmpdir(), `tavrin-runtime-${process.pid}`),
  headless: true,
  platform: process.platform,
  packaged: false,
  languages: [systemLanguage()],
  dark: false,
  launchInfo: {},
  keyring: true,
  certificate: { cert: '', key: '' },
  proxy: '',
  browserArguments: [],
  test: false,
  ...(JSON.parse(process.env[OPTIONS_VARIABLE] ?? '{}') as Partial<RuntimeOptions>),
}

/** Where the runtime keeps what the operating system would: the browser's profile, the keyring, the login items. */
export const systemFolder = path.join(options.userData, 'Runtime')
