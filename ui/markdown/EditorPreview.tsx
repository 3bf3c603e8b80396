import type { Components } from 'react-markdown'
import type { MarkdownEditorProps } from './editorProps.ts'
import { MarkdownPiece } from './view/MarkdownPiece.tsx'

const IMAGES_AS_LINKS: Components = { img: ({ src, alt }) => <a href={src}>{alt || src}</a> }

/** The text while its editor is loading. A stop of the Tab key already: what is typed here is for the editor. */
export const EditorPreview = ({
  defaultValue = '',
  readOnly,
  imagesAsLinks,
  inputProps,
  'aria-label': label,
}: MarkdownEditorProps) => (
  <div
    className="md-preview"
    {...(!readOnly && {
      role: 'textbox',
      tabIndex: 0,
      // An input method would go on writing in the field that one comes from.
      onFocus: () => getSelection()?.removeAllRanges(),
      'aria-label': label,
      ...inputProps,
      'aria-disabled': true,
    })}
  >
    <MarkdownPiece text={defaultValue} isArriving={false} components={imagesAsLinks ? IMAGES_AS_LINKS : undefined} />
  </div>
)
