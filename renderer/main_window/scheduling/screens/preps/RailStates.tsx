/*
 * Holds what stands in for the rail's list when there are no meetings to draw: nothing found, a
 * failed read, or a read still under way. The empty and the error state are used both inside the
 * rail and in place of the whole split view, so they have to look right at either width.
 */
import { useLingui } from '@lingui/react/macro'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import * as stylex from '@stylexjs/stylex'
import { Skeleton, SkeletonList } from '~/ui/skeleton/Skeleton.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { radii, spacing } from '~/ui/tokens.stylex'
import { integrationErrorAction } from '../../../core/errors/integrationErrorAction.ts'
import { useWorkspace } from '../../../core/session/session.ts'
import { IntegrationCategoryConnectButton } from '../../../integrations/IntegrationCategoryConnectButton.tsx'
import { NoCalendarMessage } from '../../NoCalendarMessage.tsx'

/** No meeting, or no calendar to read them from. */
export function RailEmptyState() {
  const { t } = useLingui()
  // NoCalendarMessage picks the title and the action and hands them to render, which only lays
  // them out. The child text is the message for a user who has no meetings coming up.
  return (
    <NoCalendarMessage
      workspaceId={useWorkspace().id}
      buttonSize="md"
      render={(title, action) => (
        <EmptyState
          media={{ Icon: CalendarBlankIcon }}
          title={title}
          description={t`Tavrin prepares a brief before each meeting.`}
          action={action}
        />
      )}
    >
      {t`No upcoming meetings`}
    </NoCalendarMessage>
  )
}

/**
 * The connect button appears only if integrationErrorAction finds an action for this error; for
 * other errors the state has the title and the error alone.
 */
export function RailErrorState({ error }: { error: unknown }) {
  const { t } = useLingui()
  const action = integrationErrorAction(error)
  return (
    <LoadErrorState
      Icon={WarningCircleIcon}
      title={t`Couldn't load meetings`}
      error={error}
      action={action && <IntegrationCategoryConnectButton category="calendar" action={action} size="md" />}
      fill
    />
  )
}

/**
 * Four placeholder cards, each with a time, a title and one person. The list is constant, so the
 * numbers can serve as keys.
 */
export const RailSkeleton = () => (
  <SkeletonList>
    {[0, 1, 2, 3].map((card) => (
      <div key={card} {...stylex.props(styles.card)}>
        <Skeleton style={styles.time} />
        <Skeleton style={styles.title} />
        <div {...stylex.props(styles.person)}>
          <Skeleton style={styles.avatar} />
          <Skeleton style={styles.name} />
        </div>
      </div>
    ))}
  </SkeletonList>
)

/**
 * The sizes here belong to the skeleton alone; a change to the layout of the real event card has
 * to be carried over by hand.
 */
const styles = stylex.create({
  card: { display: 'flex', flexDirection: 'column', gap: spacing.md, padding: spacing.lg },
  time: { width: 56 },
  title: { width: '80%', height: 14 },
  person: { display: 'flex', alignItems: 'center', gap: spacing.sm },
  avatar: { width: 20, height: 20, borderRadius: radii.md },
  name: { width: 104 },
})
