/*
 * Puts the editor together with its frame, toolbars, dialog and block menus. `useEditor` mounts
 * the text into an element rendered here, and until it returns an editor the preview is shown and
 * that element stays hidden. The editor reaches the toolbars through a context, while the link
 * dialog and the link button depend on state that callbacks from the editor set. Menus, files and
 * highlight hang on the block controller, which exists only if blocks were asked for.
 */
import { useEffect, useImperativeHandle, useRef, useState, type CSSProperties, type ReactNode } from 'react'
import { commandsCtx } from '@milkdown/core'
import { flushSync } from 'react-dom'
import { BlockController } from '../blocks/BlockController.ts'
import { BlockMenus } from '../blocks/BlockMenus.tsx'
import { FilePortals } from '../blocks/FilePortals.tsx'
import type { BlockLabels } from '../blockLabels.ts'
import { EditorFrame } from '../EditorFrame.tsx'
import type { EmbeddedFile, MarkdownEditorProps } from '../editorProps.ts'
import { EditorRunnerContext } from '../EditorRunnerContext.ts'
import type { MarkdownSize, MarkdownVariant } from '../markdownRoot.ts'
import { editorHandle } from './editorHandle.ts'
import { FormattingToolbar } from './FormattingToolbar.tsx'
import { LinkDialog } from './LinkDialog.tsx'
import { findLinkAtCaret, LinkTool } from './LinkTool.tsx'
import { toggleLinkToCommand } from './linkCommands.ts'
import { listenForToolKeys } from './toolKeys.ts'
import { SelectionToolbar } from './SelectionToolbar.tsx'
import { useEditor, viewOf } from './useEditor.ts'
import { useLiveProps } from './useLiveProps.ts'

export type MarkdownEditorCoreProps = MarkdownEditorProps & {
  variant: MarkdownVariant
  size: MarkdownSize
  selectionToolbar: boolean
  blockLabels: BlockLabels
  /** Stands in for the text until it can be edited. */
  preview: ReactNode
}

/**
 * Kept outside the component, so the default is the same function at each rendering.
 */
const plainFile = ({ url, name }: EmbeddedFile) => <a href={url}>{name}</a>

export function MarkdownEditorCore({
  defaultValue,
  onChange,
  onTextSelectionChange,
  getHighlights,
  inputProps,
  placeholder = '',
  readOnly = false,
  toolbar = false,
  selectionToolbar,
  blocks = false,
  imagesAsLinks,
  resolveUrl,
  onUploadAttachment,
  blockLabels,
  renderFile = plainFile,
  blockMenuItems,
  autoFocus = false,
  onReady,
  ref,
  'aria-label': label,
  preview,
  ...frame
}: MarkdownEditorCoreProps) {
  // The root is state rather than a ref, because the selection toolbar must render again once the
  // element is there.
  const [root, setRoot] = useState<HTMLDivElement | null>(null)
  const mount = useRef<HTMLDivElement>(null)
  // Made once, at the first rendering. A later change of `blocks` has no effect, and the
  // controller stays the same for as long as the component is mounted.
  const [controller] = useState(() => (blocks ? new BlockController(blockLabels) : null))
  // Null means that the dialog is closed. The editor sets the current address through
  // `onAskForLink`, and an empty string opens the dialog as well.
  const [link, setLink] = useState<string | null>(null)
  const [linkAtCaret, setLinkAtCaret] = useState<HTMLElement | null>(null)
  const editor = useEditor(mount, {
    defaultValue,
    readOnly,
    onChange,
    onTextSelectionChange,
    onReady,
    imagesAsLinks,
    resolveUrl,
    onUploadAttachment,
    controller,
    blockLabels,
    onAskForLink: setLink,
  })
  // These props are handed over separately from the options above, together with the editor, which
  // is null at first.
  useLiveProps(editor, { readOnly, inputProps, 'aria-label': label, getHighlights, autoFocus })
  useEffect(() => {
    if (!editor) return undefined
    const view = viewOf(editor)
    // What `listenForToolKeys` returns is the effect's cleanup, so the listener goes when the
    // editor changes or the component unmounts.
    return listenForToolKeys(view, () => {
      controller?.handle.showAtCaret()
      // A plain state update might render only after this callback has returned. `flushSync` has
      // the link button in the DOM by then, so it can be reached at once.
      flushSync(() => setLinkAtCaret(findLinkAtCaret(view)))
    })
  }, [editor, controller])
  // The handle is made anew when the editor arrives, so before that the caller holds one that was
  // made from null.
  useImperativeHandle(ref, () => editorHandle(editor), [editor])
  // Follows the controller and not the `blocks` prop, so it cannot offer a highlight to an editor
  // that was made without blocks.
  const highlight = controller !== null
  // The dialog calls this just before `onSubmit`, in the same handler. As the focus waits in a
  // microtask, the new address is applied first.
  const closeLink = () => {
    setLink(null)
    // The dialog gives the focus back only once it has faded away, and what is typed meanwhile would be lost.
    queueMicrotask(() => editor && viewOf(editor).focus())
  }
  return (
    <EditorRunnerContext value={editor}>
      <EditorFrame
        {...frame}
        readOnly={readOnly}
        ref={setRoot}
        toolbar={toolbar && <FormattingToolbar variant="full" highlight={highlight} />}
      >
        {!editor && preview}
        <div
          ref={mount}
          className="md-surface"
          hidden={!editor}
          style={{ '--md-placeholder': JSON.stringify(placeholder) } as CSSProperties}
        />
      </EditorFrame>
      {selectionToolbar && !readOnly && <SelectionToolbar root={root} highlight={highlight} />}
      {editor && linkAtCaret && (
        <LinkTool view={viewOf(editor)} link={linkAtCaret} onLeave={() => setLinkAtCaret(null)} />
      )}
      {editor && controller && <FilePortals controller={controller} renderFile={renderFile} />}
      {editor && controller && !readOnly && (
        <BlockMenus
          {...{ editor, controller }}
          labels={blockLabels}
          upload={onUploadAttachment}
          extraItems={blockMenuItems}
        />
      )}
      <LinkDialog
        current={link}
        onClose={closeLink}
        onSubmit={(address) => editor?.action((ctx) => ctx.get(commandsCtx).call(toggleLinkToCommand.key, address))}
      />
    </EditorRunnerContext>
  )
}
