/*
 * Builds the `desktop` object that pages see out of the channel declarations. The kind of a
 * channel decides what its member becomes: a function that asks, sends or subscribes, or a value
 * read once while this script runs. The host's failures arrive as results and are thrown here.
 */
import { contextBridge, ipcRenderer, webUtils } from 'electron'
import type { AnyChannel } from './channel.ts'
import type { IpcResult } from './errors.ts'
import { channels } from './index.ts'

type Listener = (payload: unknown) => void

async function ask(channel: string, ...args: unknown[]): Promise<unknown> {
  const result: IpcResult = await ipcRenderer.invoke(channel, ...args)
  // The record itself is thrown and no Error made from it, so a check by `name`, such as
  // isAuthorizationError, still works.
  if (result.type === 'error') throw result.error
  return result.value
}

function readValue(channel: string): unknown {
  // Blocks the page's process until the host answers, so a slow handler delays the page's start.
  const result: IpcResult = ipcRenderer.sendSync(channel)
  if (result.type === 'error') throw new Error(result.error.message, { cause: result.error })
  return result.value
}

function listen(channel: string, listener: Listener): () => void {
  // Keeps Electron's event, and with it the sender, from the page. `off` needs this same function
  // to find the subscription.
  const receive = (_: unknown, payload: unknown) => listener(payload)
  ipcRenderer.on(channel, receive)
  return () => void ipcRenderer.off(channel, receive)
}

/** Keeps the last message that came before its listener did: a link that started the app reaches the page so. */
function keepLast(channel: string) {
  let current: Listener | undefined
  let waiting: { payload: unknown } | undefined
  listen(channel, (payload) => {
    if (current) current(payload)
    else waiting = { payload }
  })
  return (listener: Listener) => {
    current = listener
    if (waiting) {
      const { payload } = waiting
      // Emptied first, so that a later listener doesn't get the same message again.
      waiting = undefined
      listener(payload)
    }
    return () => {
      // A late unsubscribe must not remove the listener that has taken its place.
      if (current === listener) current = undefined
    }
  }
}

function member({ kind, name }: AnyChannel): unknown {
  switch (kind) {
    case 'request':
      return (...args: unknown[]) => ask(name, ...args)
    case 'file-request':
      return (file: File) => ask(name, webUtils.getPathForFile(file))
    case 'value':
      return readValue(name)
    case 'message':
      return (...args: unknown[]) => ipcRenderer.send(name, ...args)
    case 'listener':
      return (listener: Listener) => listen(name, listener)
    case 'single-listener':
      return keepLast(name)
    default:
      // Fails to compile when a kind of channel has no case above.
      return kind satisfies never
  }
}

const group = (members: Record<string, AnyChannel>) =>
  Object.fromEntries(Object.entries(members).map(([name, channel]) => [name, member(channel)]))

const desktop = Object.fromEntries(Object.entries(channels).map(([name, members]) => [name, group(members)]))

contextBridge.exposeInMainWorld('desktop', { ...desktop, app: { ...desktop.app, platform: process.platform } })
