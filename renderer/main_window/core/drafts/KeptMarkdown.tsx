import type { Id } from '~/api/index.ts'
import { SavedMarkdown, type SavedMarkdownProps } from '~/ui/field/SavedMarkdown.tsx'
import type { ReadStored } from '~/ui/field/TextSaver.ts'
import { useKeptText, type KeptTextId } from './useKeptText.tsx'

export interface KeptMarkdownProps extends Omit<SavedMarkdownProps, 'openDraft'> {
  workspaceId: Id
  textId: KeptTextId
  readStored: ReadStored
}

/** A note or description that saves by itself. What can't be saved is kept on this device, and offered here later. */
export function KeptMarkdown({ workspaceId, textId, ...editor }: KeptMarkdownProps) {
  const { openDraft, notice } = useKeptText({ workspaceId, textId, ...editor })
  return (
    <>
      {notice}
      {/* Whoever may no longer write sees what is stored, and is offered the rest of what they wrote. */}
      <SavedMarkdown key={String(editor.readOnly)} {...editor} openDraft={openDraft} />
    </>
  )
}
