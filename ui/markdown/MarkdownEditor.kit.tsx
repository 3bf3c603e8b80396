import { useRef, useState } from 'react'
import type { Editor } from '@milkdown/core'
import { Button } from '../button/Button.tsx'
import type { Stories } from '../kit/stories.ts'
import { Column } from '../layout/Column.tsx'
import { Row } from '../layout/Row.tsx'
import type { MarkdownEditorHandle } from './editorProps.ts'
import { MarkdownEditor } from './MarkdownEditor.tsx'
import { MarkdownView } from './MarkdownView.tsx'
import { SAMPLE } from './sample.ts'
import { sampleBlocks } from './sampleBlocks.ts'

/**
 * Encoding is needed because the `#` of the colours and of `url(#a)` would otherwise begin the
 * fragment of the data URL and cut the picture off.
 */
const PICTURE = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="960" height="420"><defs><linearGradient id="a" x2="1" y2="1"><stop stop-color="#1ac1af"/><stop offset="1" stop-color="#6488d9"/></linearGradient></defs><rect width="960" height="420" fill="url(#a)"/><circle cx="700" cy="160" r="90" fill="#fff" opacity=".35"/></svg>',
)}`

/**
 * Any `attachment:` address gives the same picture, whatever was uploaded; other addresses pass
 * through unchanged.
 */
const resolveUrl = (url: string) => (url.startsWith('attachment:') ? PICTURE : url)

/**
 * The delay of 800 ms leaves time to see the state in between. The file's content is dropped: its
 * name and a fresh `attachment:` address are all that comes back.
 */
const upload = async (file: File) => {
  await new Promise((resolve) => setTimeout(resolve, 800))
  return { url: `attachment:${crypto.randomUUID()}`, name: file.name }
}

function Document({ readOnly = false, markdown }: { readOnly?: boolean; markdown?: string }) {
  // `undefined` and `''` differ here: without markdown the sample blocks are put in once the
  // editor is ready, while an empty string leaves the text empty, so that the placeholder shows.
  const fill = (editor: Editor) => markdown === undefined && sampleBlocks(editor)
  return (
    <div style={{ paddingInline: 64 }}>
      <MarkdownEditor
        blocks
        size="xl"
        minHeight={0}
        placeholder="Start writing"
        aria-label="Launch plan"
        defaultValue={markdown}
        onReady={fill}
        onUploadAttachment={upload}
        {...{ resolveUrl, readOnly }}
      />
    </div>
  )
}

function Composer() {
  // The editor holds its own text. The buttons reach it through this handle, and `markdown` just
  // mirrors what `onChange` reports, without being passed back.
  const editor = useRef<MarkdownEditorHandle>(null)
  const [markdown, setMarkdown] = useState('')
  return (
    <Column gap="lg">
      <MarkdownEditor ref={editor} variant="prose" toolbar placeholder="Write an update" onChange={setMarkdown} />
      <Row gap="md">
        <Button size="sm" variant="outline" onClick={() => editor.current?.setMarkdown('**On track** since Monday')}>
          Replace the text
        </Button>
        <Button size="sm" variant="ghost" onClick={() => editor.current?.focus()}>
          Go on writing
        </Button>
      </Row>
      <MarkdownView variant="transparent" size="sm">{`~~~\n${markdown}\n~~~`}</MarkdownView>
    </Column>
  )
}

export const stories: Stories = {
  'Document with every block': () => <Document />,
  'Empty document': () => <Document markdown="" />,
  'The text of the view, edited': () => <MarkdownEditor size="lg" defaultValue={SAMPLE} />,
  'Update with a toolbar': Composer,
  'Read only': () => <Document readOnly />,
}
