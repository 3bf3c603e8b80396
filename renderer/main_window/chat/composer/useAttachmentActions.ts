/*
 * Gives a composer its ways to add, remove and paste attachments, all of which change the draft
 * through its access object. Files are counted against the limit and then handed to the upload
 * hook, which gets the same `changeAttachments` to write with. Attachments that are picked, not
 * uploaded, go straight into the draft.
 */
import type { ClipboardEvent } from 'react'
import { useLingui } from '@lingui/react/macro'
import { filesOf } from '~/ui/clipboard/filesOf.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { useChatAttachmentUpload } from '../attachments/useChatAttachmentUpload.ts'
import { chatAttachmentKey, isInlineImageType, type ChatAttachment } from '../chatAttachments.ts'
import type { DraftAccess } from './draftAccess.ts'

export const CHAT_ATTACHMENT_LIMIT = 10

/** What a composer does with the attachments of its draft. */
export function useAttachmentActions({ get, change }: DraftAccess) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { id: workspaceId } = useWorkspace()
  // Works on the draft as it is at the time of the call, so a change that comes late, such as from
  // an upload, keeps the text typed meanwhile.
  const changeAttachments = (update: (attachments: ChatAttachment[]) => ChatAttachment[]) =>
    change((latest) => ({ ...latest, attachments: update(latest.attachments) }))
  const upload = useChatAttachmentUpload(workspaceId, changeAttachments)

  function addFiles(files: File[]) {
    // With 8 items attached and 5 files chosen there is room for 2: the first two are uploaded,
    // the rest are left out and the toast appears.
    const room = Math.max(0, CHAT_ATTACHMENT_LIMIT - get().attachments.length)
    if (files.length > room) toasts.add({ title: t`You can attach up to ${{ limit: CHAT_ATTACHMENT_LIMIT }} items` })
    files.slice(0, room).forEach(upload)
  }

  return {
    addFiles,

    /** Nothing is attached twice. */
    add: (attachment: ChatAttachment) =>
      changeAttachments((attachments) =>
        attachments.some((other) => chatAttachmentKey(other) === chatAttachmentKey(attachment))
          ? attachments
          : [...attachments, attachment],
      ),

    remove(attachment: ChatAttachment) {
      if (attachment.type === 'upload') attachment.cancel()
      // Compares by identity, so the caller must pass the very object that the draft holds.
      changeAttachments((attachments) => attachments.filter((other) => other !== attachment))
    },

    /** Images are attached; a text goes into the message. */
    paste(event: ClipboardEvent) {
      const images = filesOf(event.clipboardData).filter(({ type }) => type.startsWith('image/'))
      // Without an image the browser's own paste goes on and inserts the text.
      if (images.length === 0) return
      event.preventDefault()
      const readable = images.filter(({ type }) => isInlineImageType(type))
      if (readable.length < images.length) toasts.add({ title: t`This file format isn't supported.` })
      addFiles(readable)
    },
  }
}

export type AttachmentActions = ReturnType<typeof useAttachmentActions>
