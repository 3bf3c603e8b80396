/*
 * Draws one transcript and joins up the hooks that let it be followed, searched, clicked for
 * seeking and corrected. Captions and speakers go through useTranscriptEditor, and the paragraphs
 * that come out feed the search, the copy button and the list alike. Whether text is being edited
 * decides which hooks get the list element and which floating control is shown. Values that change
 * seldom reach the deeper parts through TranscriptViewContext, while the playing position and the
 * search hits go down as props.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { TranscriptCaption, TranscriptSpeaker } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { useCopy } from '~/ui/clipboard/useCopy.ts'
import { colors, shadows, spacing } from '~/ui/tokens.stylex'
import { LeftTexts } from '../../core/drafts/LeftTexts.tsx'
import { RecoveryNotice } from '../../core/drafts/RecoveryNotice.tsx'
import { StableCaret } from './editing/StableCaret.tsx'
import { TranscriptEditBar } from './editing/TranscriptEditBar.tsx'
import type { SaveTranscript } from './editing/TranscriptEditor.ts'
import type { TranscriptParagraph } from './transcriptLines.ts'
import { TranscriptParagraphs } from './TranscriptParagraphs.tsx'
import { TranscriptScroller } from './TranscriptScroller.tsx'
import { TranscriptSearchBar } from './TranscriptSearchBar.tsx'
import { buildTranscriptText } from './transcriptText.ts'
import { TranscriptToolbar } from './TranscriptToolbar.tsx'
import { TranscriptViewContext } from './TranscriptViewContext.ts'
import { useCaret } from './editing/useCaret.ts'
import { useLineEditing } from './editing/useLineEditing.ts'
import { useLineSeeking } from './useLineSeeking.ts'
import { useOneTabStop } from './useOneTabStop.ts'
import { useTranscriptEditor } from './editing/useTranscriptEditor.ts'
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
  /** Names the transcript, whose unsaved edits are still there when its page is opened again. */
  draftKey?: string
}

/**
 * One array shared by every render without names. A fresh [] as the default would be a new
 * dependency of the context memo each time, and everything that reads the context would be drawn
 * again.
 */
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
  draftKey,
}: TranscriptViewProps) {
  // Elements are kept in state, not in refs, because setting them renders again: the hooks below
  // get null at first and the real elements in the next render.
  const [viewport, setViewport] = useState<HTMLElement | null>(null)
  const [list, setList] = useState<HTMLElement | null>(null)
  const [end, setEnd] = useState<HTMLElement | null>(null)
  // Both are needed, names to choose from and a way to save. With either one absent the transcript
  // can only be read.
  const canEdit = speakers !== undefined && onTranscriptUpdate !== undefined
  const edits = useTranscriptEditor({ captions, speakers, draftKey })
  const { editor, state, lines, paragraphs, listedSpeakers, canSave, lostTexts } = edits
  const { isSaving, held, focus, leftTexts } = state
  // The editor starts with isEditing set when it finds stored edits, so the right to edit is
  // checked here as well.
  const isEditingText = canEdit && state.isEditing
  const { follow, enabled: isFollowing } = useTranscriptFollow({ viewport, list, live, paused: isEditingText })
  const { query, setQuery, wanted, totalMatches, activeMatch, goneTo, matchesOf, move } =
    useTranscriptSearch(paragraphs)
  const findLine = (key: string) => lines.find((line) => line.key === key)
  // Typing and seeking never have the list at the same time: one hook gets the element and the
  // other gets null, so a click that places the caret isn't also taken for a jump in the audio.
  useLineEditing({ list: isEditingText ? list : null, viewport, editor, findLine })
  useLineSeeking({ list: isEditingText ? null : list, findLine, onSeek })
  // Leaving a line calls release, which clears held. That is what lets an emptied line turn from a
  // field into its restore button.
  useCaret({ list, viewport, focus, held, onLeave: editor.release })
  useOneTabStop({ list, viewport, end, isEditing: isEditingText })

  // The paragraphs are left out of the dependencies, so drawing the text anew doesn't by itself
  // scroll back to the hit. When no mark is found, the view stays where it is.
  useEffect(() => {
    if (!list || wanted === '') return
    // A hit that has been corrected may still have its mark, with the number that the next one has by now.
    const mark = [...list.querySelectorAll<HTMLElement>(`[data-search-index="${goneTo.index}"]`)].at(-1)
    if (mark) follow.showInMiddle(mark)
  }, [follow, list, wanted, goneTo])
  const moveToMatch = useCallback(
    (step: 1 | -1) => {
      // Following must stop before the move, or it could scroll away from the hit again. Without
      // hits there is nowhere to go, so following stays as it was.
      if (totalMatches > 0) follow.setEnabled(false)
      move(step)
    },
    [follow, totalMatches, move],
  )

  // Left texts count too: after a clash the draft may be empty, yet the text set aside for copying
  // would still be lost.
  const hasUnsaved = canSave || leftTexts.length > 0
  useEffect(() => {
    // False is told only by the cleanup, so it also arrives when the view goes away with unsaved
    // edits, and nothing is told if there never were any. A callback that is new in each render
    // would hear false and true every time, so callers should keep it stable.
    if (!hasUnsaved) return undefined
    onUnsavedChange?.(true)
    return () => onUnsavedChange?.(false)
  }, [hasUnsaved, onUnsavedChange])

  // The player's position is kept out of this value, since each step of playback would otherwise
  // redraw every part that reads the context.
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
  // While reading and following, nothing floats and the list needs no extra room at its end.
  // Otherwise there is one control: the edit bar during text editing, or else the button that
  // resumes following.
  const hasFloating = isEditingText || !isFollowing
  const copyAll = useCopyTranscript(paragraphs)

  // isEditingText implies canEdit, so onTranscriptUpdate is defined where the edit bar takes it as
  // send. The list is inert during a save, so nobody types into a draft that is already on its
  // way. Dismissing the lost texts ends editing, which drops the whole draft and its history.
  return (
    <TranscriptViewContext value={context}>
      <div {...stylex.props(styles.view)}>
        <div {...stylex.props(styles.head)}>
          <TranscriptToolbar
            onCopy={copyAll}
            canEdit={canEdit}
            isEditing={isEditingText}
            isSaving={isSaving}
            onEditingChange={editor.setEditing}
          />
          <TranscriptSearchBar
            query={query}
            searched={wanted}
            onQueryChange={setQuery}
            activeMatch={activeMatch}
            totalMatches={totalMatches}
            onMove={moveToMatch}
          />
          {canEdit && leftTexts.length > 0 && (
            <RecoveryNotice showsText markdown={leftTexts.join('\n\n')} onDiscard={editor.discardLeftTexts}>
              <Trans>
                Somebody else has changed the same captions. You can copy your text and paste it into the transcript.
              </Trans>
            </RecoveryNotice>
          )}
          {lostTexts.length > 0 && (
            <LeftTexts texts={[lostTexts.join('\n\n')]} onDiscard={() => editor.setEditing(false)} />
          )}
        </div>
        {/* By keyboard it comes before the text, which may be long. */}
        {hasFloating && (
          <div {...stylex.props(styles.floating)}>
            <div {...stylex.props(styles.floated)}>
              {isEditingText ? (
                <TranscriptEditBar
                  editor={editor}
                  canUndo={state.canUndo}
                  canRedo={state.canRedo}
                  isSaving={isSaving}
                  canSave={canSave}
                  send={onTranscriptUpdate}
                />
              ) : (
                <FollowButton live={live} onClick={follow.resume} />
              )}
            </div>
          </div>
        )}
        <TranscriptScroller viewportRef={setViewport} follow={follow}>
          <StableCaret list={list} viewport={viewport}>
            <ol ref={setList} inert={isSaving} {...stylex.props(styles.list, hasFloating && styles.roomForFloating)}>
              <TranscriptParagraphs
                paragraphs={paragraphs}
                currentTime={isEditingText ? undefined : currentTime}
                matchesOf={matchesOf}
                activeMatch={activeMatch}
                held={held}
              />
            </ol>
          </StableCaret>
        </TranscriptScroller>
        {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- it passes the focus on into the list */}
        <span ref={setEnd} tabIndex={0} />
      </div>
    </TranscriptViewContext>
  )
}

/**
 * Returns a function that stays the same while the paragraphs change, because it reads them from a
 * ref when it is called. The full text is therefore built once per click and not at every typed
 * letter.
 */
function useCopyTranscript(paragraphs: readonly TranscriptParagraph[]) {
  const { copy } = useCopy()
  const { t } = useLingui()
  const shown = useRef(paragraphs)
  // Written after the render is committed, so a click copies what was last drawn. The void
  // matters: without it the effect would return the array, where React expects a cleanup function
  // or nothing.
  useEffect(() => void (shown.current = paragraphs), [paragraphs])
  return useCallback(() => {
    const titles = { successTitle: t`Transcript copied`, errorTitle: t`Couldn't copy transcript` }
    void copy(buildTranscriptText(shown.current), titles)
  }, [copy, t])
}

function FollowButton({ live, onClick }: { live: boolean; onClick: () => void }) {
  const { t } = useLingui()
  return (
    <Button variant="outline" size="sm" rounded onClick={onClick} style={styles.followButton}>
      {live ? t`Jump to latest` : t`Sync with audio`}
    </Button>
  )
}

/**
 * The floating strip spans the full width, so it lets the pointer through to the text beneath, and
 * only the control inside takes clicks. The isolation keeps its zIndex from competing with
 * anything outside the view. The bottom padding lets the last lines be scrolled out from under the
 * control.
 */
const styles = stylex.create({
  view: {
    position: 'relative',
    isolation: 'isolate',
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    flexBasis: 0,
    minHeight: 0,
  },
  head: {
    display: 'flex',
    flexDirection: 'column',
    flexShrink: 0,
    gap: spacing.md,
    paddingBlock: spacing.md,
    paddingInline: spacing.xl,
  },
  list: { margin: 0, padding: 0, listStyleType: 'none' },
  roomForFloating: { paddingBottom: 72 },
  floating: {
    position: 'absolute',
    insetInline: 0,
    bottom: spacing.lg,
    zIndex: 1,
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
