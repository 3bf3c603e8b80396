import { attachmentDownloadUrl } from '../../../attachments/attachmentLinks.ts'
import { attachmentUrl } from './docNodes.ts'

const PREFIX = attachmentUrl('')

/** Where a stored file can be loaded from; other addresses stay as they are. */
export const attachmentUrlResolver =
  (apiUrl: string) =>
  (url: string): string =>
    url.startsWith(PREFIX) ? attachmentDownloadUrl(apiUrl, url.slice(PREFIX.length)) : url

export const resolveDocUrl = attachmentUrlResolver(import.meta.env.API_URL)
