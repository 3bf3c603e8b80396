/*
 * Lists the insights of a live meeting, the newest on top, under a row with the customize button
 * and the steps the assistant is working on. An insight can be asked about: its item quotes it
 * together with the question and sends both to the chat session, with the recording as the
 * context. The steps change far more often than the insights, so the items are memoized and get
 * only props that stay equal meanwhile.
 */
import { memo } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { LightbulbIcon } from '@phosphor-icons/react/Lightbulb'
import type { Id, LiveInsight, MessagePart, Recording } from '~/api/index.ts'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sizes } from '~/ui/tokens.stylex'
import { quoteForChat } from '../../chat/chatInput.ts'
import { useAskOnce } from '../../chat/session/ChatSession.ts'
import { ChatStepsDisclosure } from '../../chat/steps/ChatStepsDisclosure.tsx'
import { ChatStepList } from '../../chat/steps/ChatStepList.tsx'
import { errorMessage } from '../../core/errors/errorMessage.ts'
import { useEntityNotes } from '../../intelligence/notes/entityNotes.ts'
import { LiveInsightCard } from '../../recordings/LiveInsightCard.tsx'
import { LiveInsightsCustomizeButton } from './LiveInsightsCustomizeButton.tsx'

interface LiveInsightsListProps {
  recording: Recording
  /** The oldest first. */
  insights: LiveInsight[]
  workingSteps: MessagePart[]
  /**
   * May come along with insights from an earlier, successful load. The message then stands above
   * the list and doesn't replace it.
   */
  error: unknown
}

/**
 * Waiting is shown only without insights and without an error, so a failure with an empty list
 * shows the error alone. The order is turned with toReversed, which makes a new array: the one
 * passed in belongs to the caller and must keep the oldest first.
 */
export function LiveInsightsList({ recording, insights, workingSteps, error }: LiveInsightsListProps) {
  const { t } = useLingui()
  // Decides only about the customize button. The insights, and asking about them, are there for
  // readers too.
  const { canUpdate } = useEntityNotes()
  return (
    <>
      {/* What the assistant is at comes and goes all the time, and moves nothing here. */}
      <Row gap="md" style={styles.head}>
        {canUpdate && <LiveInsightsCustomizeButton recording={recording} />}
        <Column fill="horizontal">{workingSteps.length > 0 && <LiveWorkingSteps steps={workingSteps} />}</Column>
      </Row>
      {insights.length === 0 && !error && (
        <EmptyState
          media={{ Icon: LightbulbIcon }}
          title={t`Waiting for insights`}
          description={t`Insights appear as the conversation develops.`}
        />
      )}
      {Boolean(error) && (
        <div role="status">
          <Text as="div" variant="label2" color="danger">
            {t`Couldn't update insights`}
          </Text>
          <Text as="div" variant="body3" color="textSecondary">
            {errorMessage(t, error)}
          </Text>
        </div>
      )}
      {insights.length > 0 && (
        <ItemGroup gap="md">
          {insights.toReversed().map((insight) => (
            <LiveInsightItem key={insight.id} insight={insight} recordingId={recording.id} />
          ))}
        </ItemGroup>
      )}
    </>
  )
}

/**
 * The row keeps the height of a small control even when it holds neither the button nor any steps.
 */
const styles = stylex.create({ head: { minHeight: sizes.controlSm } })

function LiveWorkingSteps({ steps }: { steps: MessagePart[] }) {
  const { t } = useLingui()
  return (
    <ChatStepsDisclosure working folded label={t`Generating insights`}>
      <ChatStepList parts={steps} />
    </ChatStepsDisclosure>
  )
}

interface LiveInsightItemProps {
  insight: LiveInsight
  /**
   * The id and not the recording: memo compares props by identity, and a recording that is fetched
   * anew would be another object and render every item again.
   */
  recordingId: Id
}

/** A long meeting has hundreds, and the steps above them change all the time. */
const LiveInsightItem = memo(function LiveInsightItem({ insight, recordingId }: LiveInsightItemProps) {
  const { isAsking, ask } = useAskOnce()
  // The question goes on in the active thread if there is one, so that asking about several
  // insights doesn't scatter over several threads.
  const askAbout = (query: string) =>
    ask({
      input: { text: quoteForChat(insight, query), actions: [] },
      contextSource: { type: 'recording', entityId: recordingId },
      reuseActiveThread: true,
      surface: 'panel',
    })
  return <LiveInsightCard insight={insight} isAsking={isAsking} onAsk={askAbout} />
})
