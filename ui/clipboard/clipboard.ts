import { msg } from '@lingui/core/macro'
import { micromark } from 'micromark'
import { gfm, gfmHtml } from 'micromark-extension-gfm'
import type { Translate } from '../format/format.ts'
import { isTooCostly } from '../markdown/costlyText.ts'
import type { ToastManager } from '../toast/toastManager.ts'

/** Text alone, or the same content as text and as HTML: the place it is pasted into takes what it can show. */
export type CopyContent = string | { text: string; html: string }

export type CopyTitles = { successTitle: string; errorTitle: string }

export const copyTitles = (translate: Translate, own: Partial<CopyTitles> = {}): CopyTitles => ({
  successTitle: own.successTitle ?? translate(msg`Copied`),
  errorTitle: own.errorTitle ?? translate(msg`Couldn't copy`),
})

/** Copies, tells the user how it went, and answers whether it went well. It never rejects. */
export async function copyToClipboard(
  content: CopyContent,
  translate: Translate,
  toastManager: ToastManager,
  { successTitle, errorTitle }: CopyTitles,
): Promise<boolean> {
  try {
    await write(content)
  } catch (error) {
    const description =
      error instanceof Error && error.message ? error.message : translate(msg`Something went wrong. Try again later.`)
    toastManager.add({ title: errorTitle, description, type: 'danger' })
    return false
  }
  toastManager.add({ title: successTitle, type: 'success' })
  return true
}

function write(content: CopyContent): Promise<void> {
  if (typeof content === 'string') return navigator.clipboard.writeText(content)
  const { text, html } = content
  return navigator.clipboard.write([new ClipboardItem({ 'text/plain': text, 'text/html': html })])
}

/** Links within the workspace get an address that leads there from anywhere. */
function toHtml(markdown: string): string {
  const html = micromark(markdown, { extensions: [gfm()], htmlExtensions: [gfmHtml()] })
  return html.replaceAll(/(?<= href=")(?=\/(?!\/))/g, new URL(import.meta.env.WORKSPACE_APP_URL).origin)
}

/** Copies markdown together with how it looks. */
export async function copyMarkdown(markdown: string, translate: Translate, toastManager: ToastManager): Promise<void> {
  const content = isTooCostly(markdown) ? markdown : { text: markdown, html: toHtml(markdown) }
  await copyToClipboard(content, translate, toastManager, copyTitles(translate))
}

/** `link` is an absolute address, or a path within the workspace's web app. */
export async function copyLink(link: string, translate: Translate, toastManager: ToastManager): Promise<void> {
  // A path begins with the workspace's key, and that may well begin with "http".
  const address = /^https?:/i.test(link) ? link : new URL(link, import.meta.env.WORKSPACE_APP_URL).href
  await copyToClipboard(address, translate, toastManager, {
    successTitle: translate(msg`Link copied`),
    errorTitle: translate(msg`Couldn't copy link`),
  })
}
