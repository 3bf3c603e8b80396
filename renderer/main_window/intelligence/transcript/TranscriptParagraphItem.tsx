/*
 * Draws one paragraph of the transcript: a header with avatar, speaker and start time, then its
 * text, either as separate spoken lines or as one editable paragraph. What the whole list shares,
 * such as the edit mode, the editor and the seek callback, comes from the context; what differs
 * between paragraphs comes as props, and the comparison given to `memo` decides from these whether
 * to draw again. When `currentTime` becomes defined, the item hands its element to
 * `onNodeCurrent`, by which the list can scroll to it.
 */
import { Fragment, memo, useEffect, useRef } from 'react'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import * as stylex from '@stylexjs/stylex'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { iconSizeStyles, typographyStyles } from '~/ui/scales.ts'
import { truncateStyles } from '~/ui/text/truncate.ts'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { formatTimestamp } from '../timestamps.ts'
import { EditableParagraph, type ParagraphTextProps } from './editing/EditableParagraph.tsx'
import { isPlayed } from './playedTime.ts'
import { SpeakerChangeButton } from './speakers/SpeakerChangeButton.tsx'
import { speakerNameStyles } from './speakers/speakerName.ts'
import type { TranscriptLine, TranscriptParagraph } from './transcriptLines.ts'
import type { LineMatch } from './transcriptMatches.ts'
import { useTranscriptView } from './TranscriptViewContext.ts'
import { useLineText } from './editing/useLineText.ts'

/**
 * `lines` is left out because it is taken from `paragraph`; the remaining text props are passed on
 * to the text as they come.
 */
export interface TranscriptParagraphItemProps extends Omit<ParagraphTextProps, 'lines'> {
  paragraph: TranscriptParagraph
  /** The player's position, while it is in this paragraph. */
  currentTime?: number
  /** The key of the line that has the caret, when it is one of these. */
  heldKey?: string
}

/**
 * Compares by value, as equal hits may be different objects. A hit at the same place but with
 * another `index` counts as changed.
 */
const isSameMatch = (a: LineMatch, b: LineMatch): boolean =>
  a.index === b.index && a.charIndex === b.charIndex && a.length === b.length

function isSameMatches(old: ParagraphTextProps['matches'], matches: ParagraphTextProps['matches']): boolean {
  // When one side is missing, the two are the same only if the other is missing too.
  if (old === matches || !old || !matches) return old === matches
  return matches.every((line, index) => {
    const known = old[index]
    if (!line || !known) return line === known
    // The lengths are compared first, so `known[place]` is there for whatever `place` is reached.
    return line.length === known.length && line.every((match, place) => isSameMatch(match, known[place]!))
  })
}

/** A search over the whole transcript makes all hits anew at every change. */
function isSameItem(before: TranscriptParagraphItemProps, next: TranscriptParagraphItemProps): boolean {
  // The paragraph is compared by identity: one that is changed in place would not be drawn again,
  // and an equal copy would be drawn for nothing.
  return (
    before.paragraph === next.paragraph &&
    before.currentTime === next.currentTime &&
    before.heldKey === next.heldKey &&
    before.activeMatch === next.activeMatch &&
    isSameMatches(before.matches, next.matches)
  )
}

/** What one speaker says in a row. */
export const TranscriptParagraphItem = memo(function TranscriptParagraphItem({
  paragraph,
  currentTime,
  heldKey,
  ...text
}: TranscriptParagraphItemProps) {
  const { lines, speaker_name, start } = paragraph
  const { isEditingText, onNodeCurrent, onSeek } = useTranscriptView()
  const item = useRef<HTMLLIElement>(null)
  // Cut down to a boolean so that the effect runs when playback enters the paragraph, not at each
  // moment in it. If `currentTime` goes from undefined to 12 and then to 15, the element is
  // reported at 12 only.
  const isFollowed = currentTime !== undefined
  useEffect(() => {
    if (isFollowed) onNodeCurrent(item.current!)
  }, [isFollowed, onNodeCurrent])

  return (
    <li ref={item} {...stylex.props(styles.item)}>
      <div {...stylex.props(styles.header)}>
        <Avatar size="sm" name={speaker_name} autoColor />
        {isEditingText ? <ParagraphSpeaker paragraph={paragraph} /> : <SpeakerName name={speaker_name} />}
        <StartTime start={start} onSeek={onSeek} />
      </div>
      <p {...stylex.props(typographyStyles.body1, styles.text)}>
        {isEditingText ? (
          <EditableParagraph lines={lines} heldKey={heldKey} {...text} />
        ) : (
          lines.map((line, index) => (
            <Fragment key={line.key}>
              <SpokenLine
                line={line}
                isCurrent={isPlayed(line.caption, currentTime)}
                matches={text.matches?.[index]}
                activeMatch={text.activeMatch}
              />{' '}
            </Fragment>
          ))
        )}
      </p>
    </li>
  )
}, isSameItem)

function ParagraphSpeaker({ paragraph }: { paragraph: TranscriptParagraph }) {
  const { editing, editor } = useTranscriptView()
  // Text may be in edit mode while the context has no `editing`; the speaker is then a plain name
  // without a button.
  if (!editing) return <SpeakerName name={paragraph.speaker_name} />
  return (
    <SpeakerChangeButton
      speakerId={paragraph.speaker_id}
      speakerName={paragraph.speaker_name}
      {...editing}
      onApply={(choice, scope) => editor.applySpeaker(paragraph, choice, scope)}
    />
  )
}

/** The caret takes the room that it has in the editor. */
const SpeakerName = ({ name }: { name: string }) => (
  <span {...stylex.props(typographyStyles.label2, speakerNameStyles.name)}>
    <span {...stylex.props(truncateStyles.line)}>{name}</span>
    <CaretDownIcon aria-hidden {...stylex.props(iconSizeStyles.xs, styles.hidden)} />
  </span>
)

function StartTime({ start, onSeek }: { start: number; onSeek?: (seconds: number) => void }) {
  const text = formatTimestamp(start)
  const look = stylex.props(typographyStyles.body3, styles.time, onSeek && styles.pressable)
  // Without the player, too, the arrow keys go from one to the next.
  if (!onSeek) {
    // The attribute does more than keep this out of the Tab order: `TranscriptFollow.resume`
    // focuses the first element in the paragraph that has a `tabindex`.
    return (
      <span tabIndex={-1} {...look}>
        {text}
      </span>
    )
  }
  return (
    <button type="button" tabIndex={-1} onClick={() => onSeek(start)} {...look}>
      {text}
    </button>
  )
}

interface SpokenLineProps {
  line: TranscriptLine
  isCurrent: boolean
  matches?: readonly LineMatch[]
  activeMatch: number
}

/** `TranscriptView` hears the clicks on it. */
function SpokenLine({ line, isCurrent, matches, activeMatch }: SpokenLineProps) {
  const { onSeek } = useTranscriptView()
  // The span below is given no children: its text and the marks of the hits get into it through
  // this ref.
  const ref = useLineText({ text: line.text, matches, activeMatch })
  return (
    <span ref={ref} data-line={line.key} {...stylex.props(onSeek && styles.spoken, isCurrent && styles.currentLine)} />
  )
}

/**
 * A paragraph that was never drawn counts as 120px of content, so places farther down are
 * estimates until those above are laid out. That is why `SmoothScroll` asks for its goal again on
 * arrival. The transparent outline of the start time shows up where forced colours take the shadow
 * away.
 */
const styles = stylex.create({
  item: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.xs,
    paddingBlock: spacing.md,
    paddingInline: spacing.xl,
    // Only what is in view is laid out. What was once drawn keeps its height.
    contentVisibility: 'auto',
    containIntrinsicBlockSize: 'auto 120px',
  },
  header: { display: 'flex', alignItems: 'center', gap: spacing.half, minWidth: 0, minHeight: 24 },
  hidden: { visibility: 'hidden' },
  time: {
    flexShrink: 0,
    paddingBlock: 0,
    paddingInline: spacing.xs,
    borderRadius: radii.sm,
    color: colors.textTertiary,
    fontVariantNumeric: 'tabular-nums',
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
  pressable: {
    borderWidth: 0,
    backgroundColor: { default: 'transparent', ':hover': colors.bgHover },
    color: { default: colors.textTertiary, ':hover': colors.textPrimary },
    cursor: 'pointer',
  },
  text: { margin: 0, color: colors.textPrimary, overflowWrap: 'anywhere' },
  spoken: {
    borderRadius: radii.sm,
    backgroundColor: { default: 'transparent', ':hover': colors.bgHover },
    cursor: 'pointer',
  },
  currentLine: { color: colors.brand },
})
