/**
 * Chromium serves no scheme of our own, so pages of `app://tavrin/` stand on `https://tavrin/`. The application only
 * ever sees the first.
 */
const APP_ORIGIN = 'app://tavrin'
const PAGE_ORIGIN = 'https://tavrin'

const moved = (url: string, from: string, to: string) =>
  url === from || url.startsWith(`${from}/`) ? to + url.slice(from.length) : url

export const toPageUrl = (url: string): string => moved(url, APP_ORIGIN, PAGE_ORIGIN)
export const toAppUrl = (url: string): string => moved(url, PAGE_ORIGIN, APP_ORIGIN)

/** What the browser's first window shows. It begins to load while the application does. */
export const START_PAGE = `${PAGE_ORIGIN}/`
