import type { Attachment, Id } from '~/api/index.ts'

/** The host downloads from here with the user's token. */
export const attachmentDownloadUrl = (apiUrl: string, id: Id): string =>
  `${apiUrl}/api/attachments/${encodeURIComponent(id)}/download`

/** Where a link to a stored attachment leads; a file on a drive stays there. */
export const attachmentHref = ({ id, source }: Attachment, apiUrl: string): string =>
  (source.type === 'external_file' && source.web_url) || attachmentDownloadUrl(apiUrl, id)

export const apiAttachmentHref = (attachment: Attachment): string => attachmentHref(attachment, import.meta.env.API_URL)
