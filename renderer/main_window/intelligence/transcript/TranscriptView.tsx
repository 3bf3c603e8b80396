import { useEffect, useMemo, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { TranscriptCaption, TranscriptSpeaker } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { useCopy } from '~/ui/clipboard/useCopy.ts'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { colors, layers, shadows, spacing } from '~/ui/tokens.stylex'
import { usePlayedTime } from './playedTime.ts'
import { StableCaret } from './StableCaret.tsx'
import { TranscriptEditBar } from './TranscriptEditBar.tsx'
import type { SaveTranscript } from './TranscriptEditor.ts'
import { TranscriptLeftTexts } from './TranscriptLeftTexts.tsx'
import { TranscriptParagraphs } from './TranscriptParagraphs.tsx'
import { TranscriptSearchBar } from './TranscriptSearchBar.tsx'
import { buildTranscriptText } from './transcriptText.ts'
import { TranscriptToolbar } from './TranscriptToolbar.tsx'
import { TranscriptViewContext } from './TranscriptViewContext.ts'
import { useCaret } from './useCaret.ts'
import { useLineEditing } from './useLineEditing.ts'
import { useLineSeeking } from './useLineSeeking.ts'
import { useTranscriptEditor } from './useTranscriptEditor.ts'
import { useTranscriptFollow } from './useTranscriptFollow.ts'
import { useTranscriptSearch } from './useTranscriptSearch.ts'

export interface TranscriptViewProps {
  captions: readonly TranscriptCaption[]
  /** Only for those who may edit, as `onTranscriptUpdate`. */
  speakers?: readonly TranscriptSpeaker[]
  /** More names that the speakers may have. Keep the list between renders: every paragraph has it. */
  suggestedNames?: readonly string[]
  /** Saves the changes. The editor stays open when it fails, and the caller tells the user why. */
  onTranscriptUpdate?: SaveTranscript
  /** Tells whoever could take the transcript away whether changes would go with it. */
  onUnsavedChange?: (hasUnsaved: boolean) => void
  /** The player's position in seconds. */
  currentTime?: number
  onSeek?: (seconds: number) => void
  /** The recording is still growing. */
  live?: boolean
}

const NO_NAMES: readonly string[] = []

/** A transcript to read, to search, to follow and, for those who may, to correct. */
export function TranscriptView({
  captions,
  speakers,
  suggestedNames = NO_NAMES,
  onTranscriptUpdate,
  onUnsavedChange,
  currentTime,
  onSeek,
  live = false,
}: TranscriptViewProps) {
  const { copy } = useCopy()
  const { t } = useLingui()
  const [viewport, setViewport] = useState<HTMLElement | null>(null)
  const [list, setList] = useState<HTMLElement | null>(null)
  const canEdit = speakers !== undefined && onTranscriptUpdate !== undefined
  const edits = useTranscriptEditor({ captions, speakers })
  const { editor, state, lines, paragraphs, listedSpeakers, changes, isOvertaken } = edits
  const { isSaving, held, focus, leftTexts } = state
  const isEditingText = canEdit && state.isEditing
  const { follow, enabled: isFollowing } = useTranscriptFollow({ viewport, list, live, paused: isEditingText })
  const search = useTranscriptSearch(paragraphs)
  const { wanted, activeMatch } = search
  const playedTime = usePlayedTime(paragraphs, currentTime)
  const findLine = (key: string) => lines.find((line) => line.key === key)
  useLineEditing({ list: isEditingText ? list : null, viewport, editor, findLine })
  useLineSeeking({ list: isEditingText ? null : list, findLine, onSeek })
  useCaret({ list, viewport, focus, held, onLeave: editor.release })

  useEffect(() => {
    const mark = wanted !== '' && list?.querySelector<HTMLElement>(`[data-search-index="${activeMatch}"]`)
    if (mark) follow.showInMiddle(mark)
  }, [follow, list, wanted, activeMatch])

  const canSave = changes.length > 0 || isOvertaken
  const hasUnsaved = canSave || leftTexts.length > 0
  useEffect(() => {
    if (!hasUnsaved) return undefined
    onUnsavedChange?.(true)
    return () => onUnsavedChange?.(false)
  }, [hasUnsaved, onUnsavedChange])

  const context = useMemo(
    () => ({
      onSeek,
      onNodeCurrent: follow.onNodeCurrent,
      editing: canEdit ? { speakers: listedSpeakers, suggestedNames } : undefined,
      isEditingText,
      editor,
    }),
    [onSeek, follow, canEdit, listedSpeakers, suggestedNames, isEditingText, editor],
  )
  const copyAll = () =>
    copy(buildTranscriptText(paragraphs), {
      successTitle: t`Transcript copied`,
      errorTitle: t`Couldn't copy transcript`,
    })

  return (
    <TranscriptViewContext value={context}>
      <div {...stylex.props(styles.view)}>
        <div {...stylex.props(styles.head)}>
          <TranscriptToolbar
            onCopy={() => void copyAll()}
            editing={
              canEdit ? { isEditing: isEditingText, disabled: isSaving, onEditingChange: editor.setEditing } : undefined
            }
          />
          <TranscriptSearchBar
            query={search.query}
            searched={wanted}
            onQueryChange={search.setQuery}
            activeMatch={activeMatch}
            totalMatches={search.totalMatches}
            onMove={(step) => {
              if (search.totalMatches > 0) follow.setEnabled(false)
              search.move(step)
            }}
          />
          {leftTexts.length > 0 && <TranscriptLeftTexts texts={leftTexts} onDiscard={editor.discardLeftTexts} />}
        </div>
        <ScrollArea
          viewportRef={setViewport}
          onViewportScroll={follow.onScroll}
          onWheel={follow.onScrollIntent}
          onTouchMove={follow.onScrollIntent}
          style={styles.scroller}
        >
          <StableCaret list={list} viewport={viewport}>
            <ol ref={setList} inert={isSaving} {...stylex.props(styles.list, isEditingText && styles.roomForBar)}>
              <TranscriptParagraphs
                paragraphs={paragraphs}
                currentTime={playedTime}
                matchesOf={search.matchesOf}
                activeMatch={activeMatch}
                held={held}
              />
            </ol>
          </StableCaret>
        </ScrollArea>
        <div {...stylex.props(styles.floating)}>
          <div {...stylex.props(styles.floated)}>
            {isEditingText ? (
              <TranscriptEditBar
                editor={editor}
                state={state}
                canSave={canSave}
                onSave={() => void editor.save(changes, isOvertaken, onTranscriptUpdate)}
              />
            ) : (
              !isFollowing && (
                <Button
                  variant="outline"
                  size="sm"
                  rounded
                  onClick={() => follow.setEnabled(true)}
                  style={styles.followButton}
                >
                  {live ? t`Jump to latest` : t`Sync with audio`}
                </Button>
              )
            )}
          </div>
        </div>
      </div>
    </TranscriptViewContext>
  )
}

/** In a narrow window the pane shares its end with the toggle to the other one. */
const TOGGLE_ROOM = 'var(--split-view-toggle-room, 0%)'

const styles = stylex.create({
  view: { position: 'relative', display: 'flex', flexDirection: 'column', flexGrow: 1, flexBasis: 0, minHeight: 0 },
  head: {
    display: 'flex',
    flexDirection: 'column',
    flexShrink: 0,
    gap: spacing.md,
    paddingBlock: spacing.md,
    paddingInline: spacing.xl,
  },
  scroller: { flexGrow: 1, flexBasis: 0 },
  list: { margin: 0, paddingTop: 0, paddingBottom: TOGGLE_ROOM, paddingInline: 0, listStyleType: 'none' },
  roomForBar: { paddingBottom: `calc(72px + ${TOGGLE_ROOM})` },
  floating: {
    position: 'absolute',
    insetInline: 0,
    bottom: `calc(${spacing.lg} + ${TOGGLE_ROOM})`,
    zIndex: layers.zIndexBase,
    display: 'flex',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  floated: { pointerEvents: 'auto' },
  followButton: {
    backgroundColor: { default: colors.bgElevated, ':hover': colors.bgMuted },
    boxShadow: { default: shadows.shadowLg, ':focus-visible': shadows.shadowFocus },
  },
})
