/*
 * Finds the name and the address of an attachment, each by a switch over its `type`, with
 * undefined where there is none.
 */
import { apiAttachmentHref } from '../../attachments/attachmentLinks.ts'
import type { ChatAttachment } from '../chatAttachments.ts'

/** Nothing for what the user can't reach any more. */
export function chatAttachmentLabel(attachment: ChatAttachment): string | undefined {
  switch (attachment.type) {
    case 'recording':
      return attachment.data.title
    case 'upload':
      return attachment.name
    case 'attachment':
    case 'external_file':
      return attachment.data.name
    case 'unavailable':
      return undefined
  }
}

/**
 * An upload has a label but no address, even when it is ready, so a name can come without a link.
 */
export function chatAttachmentHref(attachment: ChatAttachment): string | undefined {
  switch (attachment.type) {
    case 'attachment':
      return apiAttachmentHref(attachment.data)
    case 'recording':
      return attachment.data.url
    case 'external_file':
      return attachment.data.web_url
    case 'upload':
    case 'unavailable':
      return undefined
  }
}
