/*
 * Opens a test editor with the given Markdown shown through `DocEditorContent`, so that block
 * editing can be tried without a `DocSync` or a service.
 */
import type { Editor } from '@milkdown/core'
import type { DocBlock } from '~/api/index.ts'
import { createBlocks } from '~/service/docs/blocks.ts'
import type { UploadAttachment } from '~/ui/markdown/editorProps.ts'
import { openEditor } from '~/ui/markdown/testEditor.tsx'
import { DocEditorContent } from './DocEditorContent.ts'

const PICTURE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="120" height="40"/>'

/** For tests: the text of a document without its page. */
export async function openDoc(markdown: string, onUploadAttachment: UploadAttachment) {
  let editor: Editor | undefined
  const opened = await openEditor({
    blocks: true,
    // Attachment addresses have nothing to load from here, so each gets the same inline picture;
    // other addresses pass unchanged.
    resolveUrl: (url) => (url.startsWith('attachment:') ? PICTURE : url),
    onUploadAttachment,
    onReady: (built) => (editor = built),
  })
  // `onReady` must have run before `openEditor` resolves, or there is no editor to wrap.
  const content = new DocEditorContent(editor!)
  content.show(content.blockUnits(createBlocks(markdown)))
  /** As the service has it when all is saved. */
  const stored = (): DocBlock[] => {
    // The blank line between units keeps them apart when the joined Markdown is parsed again.
    const units = content.units().map((unit) => content.unitText(unit).markdown)
    return createBlocks(units.join('\n\n'))
  }
  return { ...opened, stored }
}
