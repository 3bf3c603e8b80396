import { shell } from 'electron'

export function openInBrowser(url: string): void {
  // Without a program for the address there is nowhere to open it, and nothing that the caller could do.
  shell.openExternal(url).catch(() => {})
}
