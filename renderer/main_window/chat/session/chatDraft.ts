/*
 * Fixes the general draft types to chat attachments and tells whether such a draft can be sent or
 * is still uploading.
 */
import { isEmptyDraft, type Draft, type Drafts } from '../../core/drafts/Drafts.ts'
import { hasPendingUploads, type ChatAttachment } from '../chatAttachments.ts'

export type ChatComposerDraft = Draft<ChatAttachment>
export type ChatDrafts = Drafts<ChatAttachment>

/** Whether it can be sent: files on their way can't. */
export const isReadyDraft = (draft: ChatComposerDraft): boolean =>
  !isEmptyDraft(draft) && !hasPendingUploads(draft.attachments)

/**
 * One failed upload makes this false, even while others are on their way.
 */
export const isUploadingDraft = ({ attachments }: ChatComposerDraft): boolean =>
  hasPendingUploads(attachments) && !attachments.some((each) => each.type === 'upload' && each.status === 'failed')
