import { useEffect, useImperativeHandle, useRef, useState } from 'react'
import { defaultValueCtx, Editor, editorViewCtx, rootCtx, serializerCtx } from '@milkdown/core'
import { history } from '@milkdown/plugin-history'
import { commonmark } from '@milkdown/preset-commonmark'
import { gfm } from '@milkdown/preset-gfm'
import { replaceAll } from '@milkdown/utils'
import * as stylex from '@stylexjs/stylex'
import type { MarkdownEditorProps } from '../editorProps.ts'
import { EditorRunnerContext } from '../EditorRunnerContext.ts'
import { markdownRootAttributes } from '../markdownRoot.ts'

export function MarkdownEditorCore({ defaultValue = '', ref, variant, size, style, onReady }: MarkdownEditorProps) {
  const mount = useRef<HTMLDivElement>(null)
  const [editor, setEditor] = useState<Editor | null>(null)
  useEffect(() => {
    const built = Editor.make()
      .config((ctx) => {
        ctx.set(rootCtx, mount.current)
        ctx.set(defaultValueCtx, defaultValue)
      })
      .use(commonmark)
      .use(gfm)
      .use(history)
    let gone = false
    const created = built.create().then(() => {
      if (gone) return
      setEditor(built)
      onReady?.(built)
    })
    return () => {
      gone = true
      void created.then(() => built.destroy())
    }
    // oxlint-disable-next-line react/exhaustive-deps -- built once
  }, [])
  useImperativeHandle(ref, () => ({
    getMarkdown: () => editor?.action((ctx) => ctx.get(serializerCtx)(ctx.get(editorViewCtx).state.doc)) ?? '',
    setMarkdown: (markdown) => editor?.action(replaceAll(markdown)),
    embedFile: () => {},
    replaceText: () => {},
    focus: () => editor?.action((ctx) => ctx.get(editorViewCtx).focus()),
  }))
  return (
    <EditorRunnerContext value={editor}>
      <div {...markdownRootAttributes(variant ?? 'transparent', size ?? 'md')} {...stylex.props(style)}>
        <div ref={mount} />
      </div>
    </EditorRunnerContext>
  )
}
