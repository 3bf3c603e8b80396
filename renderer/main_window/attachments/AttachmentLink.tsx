import type { ComponentPropsWithRef } from 'react'
import type { Attachment } from '~/api/index.ts'
import { apiAttachmentHref } from './attachmentLinks.ts'

/** Opens a stored attachment outside the page: the host downloads a file of the service, a drive shows its own. */
export function AttachmentLink({ attachment, ...others }: ComponentPropsWithRef<'a'> & { attachment: Attachment }) {
  return <a {...others} href={apiAttachmentHref(attachment)} target="_blank" rel="noopener noreferrer" />
}
