/*
 * Shows blocks in a read-only Markdown editor and highlights the changed ones. Once the editor is
 * ready, `onReady` puts a `DocEditorContent` into state; the render that follows runs the effect,
 * which fills the editor and sets the decorations. New blocks or changed ids run it again on the
 * same editor.
 */
import { useLayoutEffect, useState } from 'react'
import { Decoration } from '@milkdown/prose/view'
import * as stylex from '@stylexjs/stylex'
import type { DocBlock, Id } from '~/api/index.ts'
import { MarkdownEditor } from '~/ui/markdown/MarkdownEditor.tsx'
import { colors, radii } from '~/ui/tokens.stylex'
import { resolveDocUrl } from '../editor/attachmentUrls.ts'
import { DocEditorContent } from '../editor/DocEditorContent.ts'
import { DocFileCard } from '../editor/DocFileCard.tsx'
import { docTextStyles } from '../editor/docTextStyles.ts'
import { useDocBlockLabels } from '../editor/useDocBlockLabels.ts'

export interface RevisionBlocksViewProps {
  blocks: DocBlock[]
  changedBlockIds: ReadonlySet<Id>
  'aria-label': string
}

/** Blocks to read, some of them marked. */
export function RevisionBlocksView({ blocks, changedBlockIds, ...others }: RevisionBlocksViewProps) {
  const [content, setContent] = useState<DocEditorContent | null>(null)
  // A layout effect runs before the browser paints, so text and marks appear together.
  useLayoutEffect(() => {
    if (!content) return
    // Has to come before `decorate`: the positions from `placedUnits` belong to the document shown
    // at that moment. The unit at an index is also taken for the block at that index, so both
    // lists must keep the same length and order.
    content.show(content.blockUnits(blocks))
    const changed = { class: stylex.props(styles.changed).className }
    content.decorate(
      content
        .placedUnits()
        .flatMap(({ from, to }, index) =>
          changedBlockIds.has(blocks[index]!.id) ? Decoration.node(from, to, changed) : [],
        ),
    )
  }, [content, blocks, changedBlockIds])
  return (
    <MarkdownEditor
      {...others}
      blocks
      readOnly
      size="xl"
      minHeight={0}
      style={docTextStyles.text}
      resolveUrl={resolveDocUrl}
      blockLabels={useDocBlockLabels()}
      renderFile={({ name, url }) => <DocFileCard name={name} href={resolveDocUrl(url)} />}
      onReady={(editor) => setContent(new DocEditorContent(editor))}
    />
  )
}

const styles = stylex.create({
  changed: {
    borderRadius: radii.sm,
    backgroundColor: colors.successSubtle,
    // The mark is a little wider than the text, which stays where it is.
    boxShadow: `0 0 0 3px ${colors.successSubtle}`,
  },
})
