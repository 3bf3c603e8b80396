/*
 * Chooses what to show for a meeting prep by its status: a loading state, a message, or the brief
 * itself. The statuses are checked in order before the generated content is looked at, so a brief
 * is drawn only when none of them applies. Asking for a new brief is left to the caller, which
 * also says whether such a request is under way.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { NotepadIcon } from '@phosphor-icons/react/Notepad'
import * as stylex from '@stylexjs/stylex'
import type { MeetingPrep } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { MarkdownView } from '~/ui/markdown/MarkdownView.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { ASSISTANT_MARKDOWN } from '../../../core/assistantMarkdown.tsx'
import { AiFeedbackButtons } from '../../../intelligence/AiFeedbackButtons.tsx'

interface MeetingPrepBodyProps {
  meetingPrep: MeetingPrep
  regenerating: boolean
  onRegenerate: () => void
}

/** The brief, or why there is none. */
export function MeetingPrepBody({ meetingPrep, regenerating, onRegenerate }: MeetingPrepBodyProps) {
  const { t } = useLingui()
  const { id, status, generation } = meetingPrep
  // The action is the button's label and also decides whether there is a button. Every such button
  // calls onRegenerate and shows as loading while a request runs.
  const message = (title: string, description?: string, action?: ReactNode) => (
    <EmptyState
      media={{ Icon: NotepadIcon }}
      title={title}
      description={description}
      action={
        action && (
          <Button variant="outline" loading={regenerating} onClick={onRegenerate}>
            {action}
          </Button>
        )
      }
    />
  )

  // Checked before generation, so content left from an earlier run isn't shown while a new brief
  // is being prepared.
  if (status === 'pending' || status === 'processing') return <PageLoadingState label={t`Preparing this brief`} />
  if (status === 'failed') return message(t`Couldn't prepare this brief`, undefined, t`Try again`)
  if (status === 'skipped') {
    return message(
      t`Meeting prep not available`,
      t`Tavrin didn't find enough context about this meeting to prepare a brief.`,
      t`Try again`,
    )
  }
  // No action is passed, so this message offers no way to generate again.
  if (status === 'stale') {
    return message(t`Brief no longer available`, t`Meeting prep is no longer available for this event.`)
  }
  // None of the statuses above applies, yet nothing has been generated. The button then asks for a
  // first brief and not for another try.
  if (!generation) {
    return message(t`No brief`, t`Generate a brief to review the context for this meeting.`, t`Generate`)
  }
  const { generation_id, content, feedback } = generation
  // The feedback buttons are keyed by generation, so a new brief starts with fresh ones and
  // doesn't inherit what was pressed for the last. Sections are keyed by their position.
  return (
    <div {...stylex.props(styles.brief)}>
      <Text as="p" variant="body1" color="textSecondary" style={styles.text}>
        {content.headline}
      </Text>
      {content.sections.map(({ title, markdown }, index) => (
        <section key={index}>
          <Text as="h2" variant="heading3" style={styles.heading}>
            {title}
          </Text>
          <MarkdownView variant="prose" size="lg" components={ASSISTANT_MARKDOWN}>
            {markdown}
          </MarkdownView>
        </section>
      ))}
      <AiFeedbackButtons
        key={generation_id}
        feedback={feedback ?? null}
        target={{ type: 'meeting_prep', meeting_prep_id: id, generation_id }}
      />
    </div>
  )
}

const styles = stylex.create({
  brief: { display: 'flex', flexDirection: 'column', gap: spacing.xl2, paddingTop: spacing.xl },
  text: { margin: 0 },
  heading: { margin: 0, marginBottom: spacing.sm },
})
