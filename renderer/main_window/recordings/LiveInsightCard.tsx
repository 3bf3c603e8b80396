/*
 * Draws one insight as a collapsible card that starts open, with icon and title in the trigger and
 * Markdown content and follow-up questions in the panel. The kind and status strings from the
 * service are first narrowed to keys that the label tables have, and labels, icon and tone are
 * then looked up by the narrowed keys. A click on a question hands its text to onAsk. The card
 * keeps no request state of its own and relies on isAsking for that.
 */
import { useLingui } from '@lingui/react/macro'
import { ChatCenteredTextIcon } from '@phosphor-icons/react/ChatCenteredText'
import { LightbulbIcon } from '@phosphor-icons/react/Lightbulb'
import { MegaphoneSimpleIcon } from '@phosphor-icons/react/MegaphoneSimple'
import { WarningIcon } from '@phosphor-icons/react/Warning'
import * as stylex from '@stylexjs/stylex'
import type { LiveInsight } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Collapsible, CollapsiblePanel, CollapsibleTrigger } from '~/ui/collapsible/Collapsible.tsx'
import type { IconGlyph } from '~/ui/icon.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { MarkdownView } from '~/ui/markdown/MarkdownView.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { Tooltip } from '~/ui/tooltip/Tooltip.tsx'
import { ASSISTANT_MARKDOWN } from '../core/assistantMarkdown.tsx'
import {
  INSIGHT_KIND_LABELS,
  INSIGHT_STATUS_LABELS,
  type InsightKind,
  type InsightStatus,
} from './recordingVocabulary.ts'

/**
 * Typed over InsightKind, so a kind added to that type fails type checking until it gets an icon
 * here.
 */
const ICONS: Record<InsightKind, IconGlyph> = {
  mismatch: WarningIcon,
  answer: ChatCenteredTextIcon,
  'heads-up': MegaphoneSimpleIcon,
  other: LightbulbIcon,
}

/** The service may know more kinds and states than this version. */
const known = <Key extends string>(table: Record<Key, unknown>, key: string, otherwise: Key): Key =>
  Object.hasOwn(table, key) ? (key as Key) : otherwise

export interface LiveInsightCardProps {
  insight: LiveInsight
  /** Asks the assistant about it. */
  onAsk: (text: string) => void
  /**
   * While true, the question buttons are disabled, so a second question can't be asked from the
   * card.
   */
  isAsking: boolean
}

/** What the assistant has to say on the running meeting. */
export function LiveInsightCard({ insight, onAsk, isAsking }: LiveInsightCardProps) {
  const { t } = useLingui()
  // A kind of 'risk', for example, is not in the table, so it becomes 'other' and gets that label,
  // the light bulb and the secondary tone. Without the fallback, the lookups below would give
  // undefined.
  const kind = known<InsightKind>(INSIGHT_KIND_LABELS, insight.kind, 'other')
  // An unknown status counts as 'active', so such an insight is shown at full strength and not
  // muted.
  const status = known<InsightStatus>(INSIGHT_STATUS_LABELS, insight.status, 'active')
  const isActive = status === 'active'
  const kindLabel = t(INSIGHT_KIND_LABELS[kind])
  const Icon = ICONS[kind]
  // For queries from the service, label and text are the same. The pair exists for the fallback
  // below, whose button shows a shorter text than it sends.
  const questions = insight.follow_up_queries.map((text) => ({ label: text, text }))
  // An insight without queries still offers one question. The push goes into the fresh array that
  // map returned, so the insight's own list stays untouched.
  if (questions.length === 0) {
    questions.push({ label: t`Expand on this insight`, text: t`Expand on this insight based on the meeting.` })
  }
  return (
    <div role="listitem" {...stylex.props(styles.card)}>
      <Collapsible defaultOpen>
        <CollapsibleTrigger style={!isActive && styles.muted}>
          <Row align="center" gap="md">
            <Tooltip content={isActive ? kindLabel : `${kindLabel} · ${t(INSIGHT_STATUS_LABELS[status])}`}>
              <span {...stylex.props(styles.badge, isActive ? toneStyles[kind] : styles.muted)}>
                <Icon aria-hidden {...stylex.props(iconSizeStyles.sm)} />
              </span>
            </Tooltip>
            <span {...stylex.props(status === 'outdated' && styles.outdated)}>{insight.title}</span>
          </Row>
        </CollapsibleTrigger>
        <CollapsiblePanel>
          <Column gap="md">
            <MarkdownView components={ASSISTANT_MARKDOWN}>{insight.content}</MarkdownView>
            <Row gap="xs" wrap>
              {questions.map(({ label, text }) => (
                <Button
                  key={text}
                  variant="outline"
                  size="xs"
                  rounded
                  disabled={isAsking}
                  onClick={() => onAsk(text)}
                  style={styles.question}
                >
                  {label}
                </Button>
              ))}
            </Row>
          </Column>
        </CollapsiblePanel>
      </Collapsible>
    </div>
  )
}

/**
 * A question button takes its height from its text and may wrap, so a long query runs over several
 * lines within the card's width.
 */
const styles = stylex.create({
  card: {
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.lg,
    backgroundColor: colors.bgBase,
  },
  muted: { color: colors.textTertiary },
  badge: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    width: 20,
    height: 20,
    borderRadius: radii.sm,
    backgroundColor: colors.bgMuted,
  },
  outdated: { textDecorationLine: 'line-through' },
  question: { height: 'auto', maxWidth: '100%', paddingBlock: spacing.half, whiteSpace: 'normal', textAlign: 'start' },
})

/**
 * Applied after styles.badge, so a tone with its own background replaces the badge's. 'heads-up'
 * and 'other' set only the text color and keep the muted background.
 */
const toneStyles = stylex.create({
  mismatch: { color: colors.warning, backgroundColor: colors.warningSubtle },
  answer: { color: colors.info, backgroundColor: colors.infoSubtle },
  'heads-up': { color: colors.textSecondary },
  other: { color: colors.textSecondary },
})
