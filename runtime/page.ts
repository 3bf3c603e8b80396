/** The page's half: what a bridge script imports from `electron`. Runs before any script of the page. */
import { decode, encode, type HostMessage, type PageMessage } from './wire.ts'

export interface PageSettings {
  /** Names the function that takes messages for the host, and the event that brings the host's. */
  secret: string
  questionUrl: string
  headless: boolean
  /** The keys of the application menu's items, such as `CmdOrCtrl+Shift+N`. */
  shortcuts: string[]
  commandKey: 'meta' | 'ctrl'
}

type Listener = (event: object, ...args: unknown[]) => void
type Answer = { resolve(value: unknown): void; reject(error: Error): void }

export function connect(settings: PageSettings) {
  const { secret, questionUrl, headless } = settings
  const globals = globalThis as unknown as Record<string, ((message: string) => void) | undefined>
  const post = globals[secret]!
  // The page's own scripts never get hold of it.
  delete globals[secret]

  const listeners = new Map<string, Set<Listener>>()
  const answers = new Map<number, Answer>()
  const files = new Map<string, File>()
  let lastId = 0
  const tell = (message: PageMessage) => post(encode({ ...message, url: location.href }))

  window.addEventListener(secret, (event) => {
    const { detail } = event as CustomEvent<string | { name: string; file?: File }>
    if (typeof detail === 'string') receive(decode(detail))
    else detail.file = files.get(detail.name)
  })

  function receive(message: HostMessage): void {
    if (message.type === 'send') {
      const { channel, args } = message
      return [...(listeners.get(channel) ?? [])].forEach((listener) => listener({}, ...args))
    }
    if (message.type === 'focused') return pretendFocus(message.focused)
    const answer = answers.get(message.id)
    answers.delete(message.id)
    if (message.type === 'answer') answer?.resolve(message.value)
    else answer?.reject(new Error(message.message))
  }

  const ipcRenderer = {
    on(channel: string, listener: Listener): void {
      listeners.set(channel, (listeners.get(channel) ?? new Set()).add(listener))
    },
    off: (channel: string, listener: Listener) => void listeners.get(channel)?.delete(listener),
    send: (channel: string, ...args: unknown[]) => tell({ type: 'send', channel, args }),
    invoke(channel: string, ...args: unknown[]): Promise<unknown> {
      const id = ++lastId
      tell({ type: 'invoke', id, channel, args })
      return new Promise((resolve, reject) => answers.set(id, { resolve, reject }))
    },
    sendSync(channel: string, ...args: unknown[]): unknown {
      const request = new XMLHttpRequest()
      request.open('POST', questionUrl, false)
      request.send(encode({ channel, args, url: location.href }))
      return decode(request.responseText)
    },
  }

  const webUtils = {
    /** Only the host can ask the browser for a path, and does so when this name for the file reaches it. */
    getPathForFile(file: File): string {
      const name = `${secret}:${files.size}`
      files.set(name, file)
      return name
    },
  }

  reportWindow(tell, headless)
  reportShortcuts(tell, settings)
  reportOutsideLinks(tell)
  const ready = () => {
    tell({ type: 'ready' })
    if (!headless && document.hasFocus()) tell({ type: 'focus' })
  }
  return { ready, contextBridge: { exposeInMainWorld }, ipcRenderer, webUtils }
}

function pretendFocus(focused: boolean): void {
  if (document.hasFocus() === focused) return
  document.hasFocus = () => focused
  window.dispatchEvent(new FocusEvent(focused ? 'focus' : 'blur'))
}

function reportWindow(tell: (message: PageMessage) => void, headless: boolean): void {
  const tellOwn = (event: Event) => event.target === window && tell({ type: event.type as 'focus' | 'blur' | 'resize' })
  window.addEventListener('resize', tellOwn)
  if (headless) {
    window.addEventListener('pointerdown', () => tell({ type: 'focus' }), true)
  } else {
    window.addEventListener('focus', tellOwn)
    window.addEventListener('blur', tellOwn)
  }
}

/** What the browser loads by itself. */
const LOADED = /^(https?|data|blob|about|file|javascript|chrome[\w-]*):/i

/** The browser would put a question of its own over the page, which then takes no clicks. Ours is the host's to open. */
function reportOutsideLinks(tell: (message: PageMessage) => void): void {
  window.navigation.addEventListener('navigate', (event) => {
    const link = event.destination.url
    if (LOADED.test(link)) return
    event.preventDefault()
    tell({ type: 'outside', link })
  })
}

function reportShortcuts(tell: (message: PageMessage) => void, { shortcuts, commandKey }: PageSettings): void {
  window.addEventListener('keydown', (event) => {
    const accelerator = shortcuts.find((shortcut) => matches(shortcut, event, commandKey))
    if (!accelerator || event.defaultPrevented) return
    // Chromium has uses of its own for some of them.
    event.preventDefault()
    tell({ type: 'shortcut', accelerator })
  })
}

function matches(accelerator: string, event: KeyboardEvent, commandKey: string): boolean {
  const parts = accelerator.toLowerCase().split('+')
  const modifiers = parts.slice(0, -1).map((part) => (/^(cmd|command)orc/.test(part) ? commandKey : part))
  const has = (...names: string[]) => names.some((name) => modifiers.includes(name))
  return (
    parts.at(-1) === event.key.toLowerCase() &&
    event.ctrlKey === has('ctrl', 'control') &&
    event.metaKey === has('meta', 'cmd', 'command', 'super') &&
    event.altKey === has('alt', 'option') &&
    event.shiftKey === has('shift')
  )
}

/** Between a bridge script and its page only copies pass, and functions that copy what they take and give. */
function copy(value: unknown): unknown {
  if (typeof value === 'function') return (...args: unknown[]) => copy(value(...args.map(copy)))
  if (value instanceof Promise) return value.then(copy, (error) => Promise.reject(copy(error)))
  if (Array.isArray(value)) return value.map(copy)
  if (isRecord(value)) return Object.fromEntries(Object.entries(value).map(([name, member]) => [name, copy(member)]))
  return value
}

function isRecord(value: unknown): value is Record<string, unknown> {
  if (typeof value !== 'object' || value === null) return false
  const prototype = Object.getPrototypeOf(value)
  return prototype === Object.prototype || prototype === null
}

function freeze<Value>(value: Value): Value {
  if (Array.isArray(value) || isRecord(value)) Object.values(Object.freeze(value)).forEach(freeze)
  return value
}

function exposeInMainWorld(name: string, api: unknown): void {
  if (name in globalThis) throw new Error('Cannot bind an API on top of an existing property on the window object')
  Object.defineProperty(globalThis, name, { value: freeze(copy(api)), enumerable: true })
}
