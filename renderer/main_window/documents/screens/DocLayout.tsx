import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { FileRecord } from '~/api/index.ts'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { contentWidths, spacing } from '~/ui/tokens.stylex'
import { EntityAccessoryPicker } from '../../entities/EntityAccessoryPicker.tsx'
import { DocTitleInput } from './DocTitleInput.tsx'

export interface DocLayoutProps {
  file: FileRecord
  /** It keeps all of its state. */
  hidden: boolean
  notice: ReactNode
  onTitleEnter: () => void
  /** Pressed at this height, where nothing stands. */
  onEmptyPress: (y: number) => boolean
  children: ReactNode
}

export const DocLayout = ({ file, hidden, notice, onTitleEnter, onEmptyPress, children }: DocLayoutProps) => (
  <ScrollArea fillViewport style={[styles.scroller, hidden && styles.hidden]}>
    <div
      role="presentation"
      onMouseDown={(event) => {
        if (event.target !== event.currentTarget || event.button !== 0) return
        if (onEmptyPress(event.clientY)) event.preventDefault()
      }}
      onDragOver={(event) => {
        if (event.dataTransfer.types.includes('Files')) event.preventDefault()
      }}
      onDrop={(event) => {
        if (event.defaultPrevented || !onEmptyPress(event.clientY)) return
        event.preventDefault()
        // The text has the focus now, and takes the files as pasted ones: its own drops lie on it.
        const clipboardData = event.dataTransfer
        document.activeElement!.dispatchEvent(new ClipboardEvent('paste', { clipboardData, cancelable: true }))
      }}
      {...stylex.props(styles.column)}
    >
      {notice}
      <div {...stylex.props(styles.title)}>
        <div {...stylex.props(styles.icon)}>
          <EntityAccessoryPicker entity={file} type="file" />
        </div>
        <DocTitleInput file={file} onEnter={onTitleEnter} />
      </div>
      {children}
    </div>
  </ScrollArea>
)

const styles = stylex.create({
  scroller: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minHeight: 0 },
  hidden: { display: 'none' },
  column: {
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    gap: spacing.xl,
    boxSizing: 'border-box',
    width: '100%',
    // All of the page takes a press. Beside the text, at most 832 px wide with it, is room for the handle of its blocks.
    paddingInline: 'calc(56px + max(0px, (100% - 832px) / 2))',
    paddingBlockStart: { default: spacing.xl, [contentWidths.from900]: spacing.xl5 },
    paddingBlockEnd: spacing.xl7,
  },
  // The glyph's edge is that of the text below it.
  icon: { marginInlineStart: -6, marginBlockStart: 3 },
  title: { display: 'flex', alignItems: 'flex-start', gap: spacing.md },
})
