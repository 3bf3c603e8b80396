/*
 * Lets the user turn desktop notifications on or off for this device, and choose for each topic
 * whether email and push are wanted. The two parts are independent: the card on top talks to the
 * push provider, while the grid reads and writes preferences of the current workspace. Rows,
 * columns and wording come from the shared text tables, so a new topic or channel listed there
 * appears here without changes to the markup.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Id, NotificationChannel, NotificationPreference, NotificationTopic } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { Switch } from '~/ui/switch/Switch.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { OptionalTooltip } from '~/ui/tooltip/OptionalTooltip.tsx'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { SettingsCard, SettingsPage, SettingsRow, SettingsSection } from '../../core/page/SettingsPage.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { useNotificationPreferences, useSetNotificationPreference } from '../notifications/notificationHooks.ts'
import {
  NOTIFICATION_CATEGORIES,
  NOTIFICATION_CHANNEL_LABELS,
  NOTIFICATION_CHANNELS,
  NOTIFICATION_TOPIC_DESCRIPTIONS,
  NOTIFICATION_TOPIC_LABELS,
} from '../notifications/preferenceTexts.ts'
import { usePushNotification } from '../notifications/PushNotificationProvider.tsx'

function NotificationSettingsPage() {
  const { t } = useLingui()
  return (
    <SettingsPage title={t`Notifications`}>
      <DesktopNotificationsCard />
      <SettingsSection title={t`Notify me about`}>
        <Preferences workspaceId={useWorkspace().id} />
      </SettingsSection>
    </SettingsPage>
  )
}

function DesktopNotificationsCard() {
  const { t } = useLingui()
  // `toggle` serves both directions, so the button needs only the status for its wording: `on`
  // offers to turn off, and every other status offers to allow.
  const { status, pending, toggle } = usePushNotification()
  const isOn = status === 'on'
  // Disables the button and gives the tooltip its text; in other cases the tooltip's content is
  // null.
  const isUnsupported = status === 'unsupported'
  return (
    <SettingsCard>
      <SettingsRow
        title={t`Desktop notifications`}
        description={t`Get notified about tasks, projects, meetings, and bookings on this device, even when Tavrin is in the background.`}
      >
        <OptionalTooltip
          content={isUnsupported ? t`Desktop notifications aren't available in this version of Tavrin.` : null}
        >
          <Button
            variant={isOn ? 'secondary' : 'primary'}
            loading={pending}
            disabled={isUnsupported}
            onClick={() => void toggle()}
          >
            {isOn ? t`Turn off` : t`Allow notifications`}
          </Button>
        </OptionalTooltip>
      </SettingsRow>
    </SettingsCard>
  )
}

function Preferences({ workspaceId }: { workspaceId: Id }) {
  const { t } = useLingui()
  // Data is asked for before the error, so a failed refetch leaves the grid with the last known
  // preferences on screen. The error state shows only when nothing was ever loaded.
  const { data: preferences, error } = useNotificationPreferences(workspaceId)
  if (preferences) return <NotificationPreferencesGrid workspaceId={workspaceId} preferences={preferences} />
  if (error) return <LoadErrorState title={t`Couldn't load notification preferences`} error={error} />
  return <LoadingState label={t`Loading notification preferences`} />
}

interface GridProps {
  workspaceId: Id
  preferences: NotificationPreference[]
}

/**
 * Draws one line per topic and one switch per channel. The switches are controlled and keep no
 * state here: what they show is looked up in `preferences` on every render, so a change becomes
 * visible when that list changes.
 */
function NotificationPreferencesGrid({ workspaceId, preferences }: GridProps) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync } = useSetNotificationPreference(workspaceId)
  // A pair without an entry counts as enabled. With only `bookings` by `email` stored as off, its
  // push switch and those of all other topics show as on.
  const isEnabled = (topic: NotificationTopic, channel: NotificationChannel) =>
    preferences.find((each) => each.topic === topic && each.channel === channel)?.enabled ?? true

  // Sends the single pair that was switched, not the whole grid. A rejection ends here in a toast,
  // which is why the callers may drop the promise.
  const change = (preference: NotificationPreference) =>
    mutateAsync({ body: preference }).catch((error: unknown) =>
      showFailure(t`Couldn't update notification preferences`, error),
    )
  // The column heads are hidden from screen readers because each switch names its channel and
  // topic itself, as in "Email notifications for Bookings". The groups are keyed by the message
  // id, as the category has no other identifier.
  return (
    <div {...stylex.props(styles.grid)}>
      <div aria-hidden {...stylex.props(styles.line, styles.head)}>
        {NOTIFICATION_CHANNELS.map((channel) => (
          <Text key={channel} variant="caption" color="textTertiary" align="center" style={styles.channel}>
            {t(NOTIFICATION_CHANNEL_LABELS[channel])}
          </Text>
        ))}
      </div>
      {NOTIFICATION_CATEGORIES.map(({ label, topics }) => (
        <div key={label.id} role="group" aria-label={t(label)} {...stylex.props(styles.category)}>
          <Text variant="overline" color="textTertiary">
            {t(label)}
          </Text>
          {topics.map((topic) => (
            <div key={topic} {...stylex.props(styles.line)}>
              <ItemContent>
                <ItemTitle>{t(NOTIFICATION_TOPIC_LABELS[topic])}</ItemTitle>
                <ItemDescription numberOfLines={2}>{t(NOTIFICATION_TOPIC_DESCRIPTIONS[topic])}</ItemDescription>
              </ItemContent>
              {NOTIFICATION_CHANNELS.map((channel) => {
                // Translated separately and then put into the switch's label, so the sentence
                // around them can order the two as the language requires.
                const channelLabel = t(NOTIFICATION_CHANNEL_LABELS[channel])
                const topicLabel = t(NOTIFICATION_TOPIC_LABELS[topic])
                return (
                  <span key={channel} {...stylex.props(styles.channel)}>
                    <Switch
                      aria-label={t`${channelLabel} notifications for ${topicLabel}`}
                      checked={isEnabled(topic, channel)}
                      onCheckedChange={(enabled) => void change({ topic, channel, enabled })}
                    />
                  </span>
                )
              })}
            </div>
          ))}
        </div>
      ))}
    </div>
  )
}

/**
 * Heads and switches share the `channel` style: a fixed 56px that doesn't shrink. With the same
 * gap and the heads pushed to the end of their line, each head stands over its column however long
 * the topic texts are.
 */
const styles = stylex.create({
  grid: { display: 'flex', flexDirection: 'column', gap: spacing.xl },
  line: { display: 'flex', alignItems: 'center', gap: spacing.md },
  head: { alignItems: 'flex-end', justifyContent: 'flex-end' },
  category: { display: 'flex', flexDirection: 'column', gap: spacing.lg },
  channel: { display: 'flex', justifyContent: 'center', flexShrink: 0, width: 56 },
})

/**
 * The page is exported as `component`, so importers have to ask for it by that name.
 */
export { NotificationSettingsPage as component }
