import type { ComponentPropsWithoutRef, ReactNode, Ref } from 'react'
import type { Editor } from '@milkdown/core'
import type { Ctx } from '@milkdown/ctx'
import type { IconGlyph } from '../icon.ts'
import type { Style } from '../scales.ts'
import type { BlockLabels } from './blockLabels.ts'
import type { MarkdownSize, MarkdownVariant } from './markdownRoot.ts'
import type { HighlightProvider } from './textHighlights.ts'

/** The selection inside one textblock. Images and line breaks count as one character each, U+FFFC. */
export type TextSelectionInfo = { text: string; start: number; end: number }

export type EmbeddedFile = { url: string; name: string }

/** Stores a file; null when it couldn't, which the caller has then told the user. */
export type UploadAttachment = (file: File) => Promise<EmbeddedFile | null>

/** Gives the address under which a stored link or image can be loaded. */
export type ResolveUrl = (url: string) => string | null | undefined

export type BlockMenuItem = { id: string; label: string; Icon: IconGlyph; run: (ctx: Ctx) => void }

/** Every operation does nothing while the editor is still loading. */
export type MarkdownEditorHandle = {
  getMarkdown: () => string
  /** Replaces the whole text in one step that can be undone. */
  setMarkdown: (markdown: string) => void
  /** Shows what others have made of the text, which the user can't undo. */
  showMarkdown: (markdown: string) => void
  /** Done when no letters are being composed: the text mustn't change under them. */
  settled: () => Promise<void>
  /** Gives a function that writes any markdown in the editor's own form, also when the editor has gone. */
  getFormatter: () => (markdown: string) => string
  embedFile: (file: EmbeddedFile & { image: boolean }) => void
  /** Offsets as in `TextSelectionInfo`, in the textblock that holds the selection's start. */
  replaceText: (start: number, end: number, text: string) => void
  focus: () => void
}

export type MarkdownEditorProps = Omit<
  ComponentPropsWithoutRef<'div'>,
  'style' | 'className' | 'onChange' | 'defaultValue' | 'children'
> & {
  /** Read once; `setMarkdown` replaces it later. */
  defaultValue?: string
  /** The whole text, 200 ms after the last change, or at once when the focus leaves the text or the editor goes. */
  onChange?: (markdown: string) => void
  onTextSelectionChange?: (selection: TextSelectionInfo | null) => void
  getHighlights?: HighlightProvider
  /** Further attributes of the editable element. */
  inputProps?: Record<string, string | number | boolean | null | undefined>
  placeholder?: string
  readOnly?: boolean
  variant?: MarkdownVariant
  size?: MarkdownSize
  toolbar?: boolean
  selectionToolbar?: boolean
  minHeight?: number | null
  maxHeight?: number
  /** Fills the free height of a column and scrolls inside. */
  grow?: boolean
  /** The document editor: callouts, toggles, files, block handle and slash menu. */
  blocks?: boolean
  /** Nothing is loaded for the text: whoever wrote it could see by its images who reads it, and send data with them. */
  imagesAsLinks?: boolean
  resolveUrl?: ResolveUrl
  onUploadAttachment?: UploadAttachment
  blockLabels?: BlockLabels
  renderFile?: (file: EmbeddedFile) => ReactNode
  /** Added to the end of the slash menu. */
  blockMenuItems?: BlockMenuItem[]
  autoFocus?: boolean
  onReady?: (editor: Editor) => void
  ref?: Ref<MarkdownEditorHandle>
  style?: Style
}
