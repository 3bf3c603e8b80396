/*
 * Shows one insight as a single large button that dismisses itself after a countdown. Hovering or
 * focusing it sets the shared `isRead` flag, which pauses `CountdownBar`; pressing it calls
 * `onOpen`, and the end of the countdown calls `onDismiss`. The card doesn't hide itself, so the
 * parent has to stop rendering it.
 */
import { useState } from 'react'
import { LightbulbIcon } from '@phosphor-icons/react/Lightbulb'
import * as stylex from '@stylexjs/stylex'
import type { LiveInsight } from '~/api/index.ts'
import { markdownToPlainText } from '~/ui/format/markdownToPlainText.ts'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { CountdownBar } from '../CountdownBar.tsx'

const INSIGHT_PEEK_SECONDS = 10

interface InsightPeekProps {
  insight: LiveInsight
  /**
   * Called for a press anywhere on the card, since the whole card is the button.
   */
  onOpen: () => void
  onDismiss: () => void
}

/** A new insight shows for a moment, unless somebody is reading it. */
export function InsightPeek({ insight, onOpen, onDismiss }: InsightPeekProps) {
  // Focus counts as well as the pointer, so keyboard users get the same pause.
  const [isRead, setRead] = useState(false)
  return (
    <button
      type="button"
      onClick={onOpen}
      onPointerEnter={() => setRead(true)}
      onPointerLeave={() => setRead(false)}
      onFocus={() => setRead(true)}
      onBlur={() => setRead(false)}
      {...stylex.props(styles.peek)}
    >
      <LightbulbIcon aria-hidden {...stylex.props(iconSizeStyles.lg, styles.icon)} />
      <span {...stylex.props(styles.texts)}>
        <Text variant="label2" color="textPrimary" truncate>
          {insight.title}
        </Text>
        <Text variant="body2" color="textSecondary" numberOfLines={2}>
          {markdownToPlainText(insight.content)}
        </Text>
      </span>
      <CountdownBar seconds={INSIGHT_PEEK_SECONDS} paused={isRead} onEnd={onDismiss} />
    </button>
  )
}

/**
 * The zero width with a full minimum width lets the card fill its parent without widening one that
 * is sized by its content. `minWidth: 0` on the texts lets them shrink, so a long title is
 * truncated.
 */
const styles = stylex.create({
  peek: {
    position: 'relative',
    display: 'flex',
    gap: spacing.md,
    width: 0,
    minWidth: '100%',
    padding: spacing.lg,
    overflow: 'hidden',
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.xl,
    backgroundColor: { default: colors.bgElevated, ':hover': colors.bgSurfaceHover },
    textAlign: 'start',
    boxShadow: shadows.shadowMd,
    cursor: 'pointer',
  },
  icon: { color: colors.brand },
  texts: { display: 'flex', flexDirection: 'column', minWidth: 0 },
})
