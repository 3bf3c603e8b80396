/*
 * Starts a Milkdown editor in the mounted element and gives it to React once it can be used. The
 * effect runs once per mount and holds the life of the editor: it waits until the previous one is
 * destroyed, builds, creates, then publishes through state, and its cleanup takes all that back.
 * Props are read through effect events, so the long-lived plugins call the newest callbacks
 * without a rebuild.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { editorViewCtx, serializerCtx, type Editor } from '@milkdown/core'
import { flushSync } from 'react-dom'
import type { BlockController } from '../blocks/BlockController.ts'
import { blockMode } from '../blocks/blockMode.ts'
import type { BlockLabels } from '../blockLabels.ts'
import type { MarkdownEditorProps, TextSelectionInfo } from '../editorProps.ts'
import { attachmentImagePlugins } from './attachmentImages.ts'
import { buildEditor } from './buildEditor.ts'
import { ChangeReporter, selectionReports } from './changeReports.ts'
import { fileDropPastePlugin } from './embedFile.ts'
import { openLinks } from './openLinks.ts'

type EditorUse = Pick<
  MarkdownEditorProps,
  | 'defaultValue'
  | 'readOnly'
  | 'onChange'
  | 'onTextSelectionChange'
  | 'onReady'
  | 'imagesAsLinks'
  | 'resolveUrl'
  | 'onUploadAttachment'
> & { controller: BlockController | null; blockLabels: BlockLabels; onAskForLink: (current: string) => void }

/** Builds the editor once for each mount; what the caller passes later is only called. */
export function useEditor(mount: React.RefObject<HTMLElement | null>, use: EditorUse): Editor | null {
  const [editor, setEditor] = useState<Editor | null>(null)
  const lastDestroyed = useRef<Promise<unknown>>(Promise.resolve())

  // The text comes as a function because writing a document as markdown costs work: without
  // `onChange` the optional call skips its argument and nothing is serialized.
  const report = useEffectEvent((markdown: () => string) => use.onChange?.(markdown()))
  const reportSelection = useEffectEvent((selection: TextSelectionInfo | null) =>
    use.onTextSelectionChange?.(selection),
  )
  const resolveUrl = useEffectEvent((url: string) => use.resolveUrl?.(url))
  const upload = useEffectEvent(async (file: File) => (await use.onUploadAttachment?.(file)) ?? null)
  const askForLink = useEffectEvent((current: string) => use.onAskForLink(current))
  const captionLabel = useEffectEvent(() => use.blockLabels.caption)
  const ready = useEffectEvent((built: Editor) => use.onReady?.(built))

  // Which plugins exist is settled at build time. A `resolveUrl` or `onUploadAttachment` that
  // first appears later adds none, while one exchanged later is called in its newest form.
  const build = useEffectEvent((reporter: ChangeReporter) =>
    buildEditor({
      root: mount.current!,
      markdown: use.defaultValue ?? '',
      isEditable: !use.readOnly,
      imagesAsLinks: use.imagesAsLinks,
      onAskForLink: (current) => askForLink(current),
      plugins: [
        reporter.plugin,
        selectionReports((selection) => reportSelection(selection)),
        ...(use.controller ? blockMode(use.controller) : []),
        openLinks((url) => resolveUrl(url)),
        ...(use.resolveUrl
          ? attachmentImagePlugins(
              (url) => resolveUrl(url),
              () => captionLabel(),
            )
          : []),
        ...(use.onUploadAttachment ? [fileDropPastePlugin((file) => upload(file))] : []),
      ],
    }),
  )

  useEffect(() => {
    let isMounted = true
    let built: Editor | null = null
    const reporter = new ChangeReporter((doc) => report(() => built!.action((ctx) => ctx.get(serializerCtx)(doc))))
    // Strict Mode mounts, cleans up and mounts again: the first pass finds `isMounted` false
    // before it builds anything, and the second waits for it, so two editors never share the
    // element.
    const created = lastDestroyed.current.then(async () => {
      if (!isMounted) return
      built = build(reporter)
      await built.create()
      if (!isMounted) return
      // Drawn together with the text that stood there meanwhile going away.
      flushSync(() => setEditor(built))
      ready(built)
    })
    return () => {
      isMounted = false
      // Has to come before the editor is destroyed, since a pending report still needs its
      // serializer.
      reporter.flush()
      setEditor(null)
      // Waits for `created`, so an editor that is unmounted while still loading is destroyed as
      // well.
      lastDestroyed.current = created.then(() => built?.destroy())
    }
  }, [])
  return editor
}

export const viewOf = (editor: Editor) => editor.action((ctx) => ctx.get(editorViewCtx))
