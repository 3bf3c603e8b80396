/*
 * Shows a detected meeting with a button to record it, a link when its address is known, and a
 * countdown that dismisses the card. The source's name and logo are worked out from the meeting
 * link first, then from the detected platform, and the application's own name is the last resort.
 * The card keeps no state itself: the prompt and the callbacks from its parent drive it.
 */
import { useLingui } from '@lingui/react/macro'
import { ArrowUpRightIcon } from '@phosphor-icons/react/ArrowUpRight'
import { VideoCameraIcon } from '@phosphor-icons/react/VideoCamera'
import * as stylex from '@stylexjs/stylex'
import type { MeetingPrompt } from '~/bridge/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { formatDateTimeRange } from '~/ui/format/date.ts'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import type { ConferenceProvider } from '../../recordings/recordingVocabulary.ts'
import { conferenceFromUrl, conferenceInfo } from '../conferences.ts'
import { CountdownBar } from '../CountdownBar.tsx'
import slackLogo from '../logos/slack.svg'
import { promptHead, PromptCardFrame, type PointerHandlers } from './PromptCard.tsx'

/**
 * Platforms without an entry, such as slack and browser, get no provider and are dealt with in
 * useMeetingSource.
 */
const DETECTED_PLATFORM_PROVIDERS: Partial<Record<string, ConferenceProvider>> = {
  zoom: 'zoom',
  meet: 'google_meet',
  teams: 'microsoft_teams',
}

/**
 * The countdown's onEnd is onDismiss, so letting the time run out does the same as closing the
 * card.
 */
const DETECTED_SECONDS = 60

interface DetectedMeetingCardProps extends PointerHandlers {
  prompt: Extract<MeetingPrompt, { type: 'detected' }>
  paused: boolean
  onStartRecording: () => void
  onDismiss: () => void
}

/**
 * With platform 'browser', appName 'B' and a link whose conference is labelled 'A', the name
 * becomes 'A in B'. If no conference is found the name is just 'B', and the inequality test
 * prevents 'B in B'.
 */
function useMeetingSource({ platform, appName, meetingUrl }: DetectedMeetingCardProps['prompt']) {
  const { t } = useLingui()
  // The platform may be any string, so only own keys count. A plain lookup of 'constructor' would
  // return an inherited function and pass for a provider.
  const provider = Object.hasOwn(DETECTED_PLATFORM_PROVIDERS, platform)
    ? DETECTED_PLATFORM_PROVIDERS[platform]
    : undefined
  // A recognised link wins over the platform; a missing or unrecognised one falls back to the
  // platform's provider, if it has one.
  const conference = (meetingUrl && conferenceFromUrl(meetingUrl)) || (provider && conferenceInfo(provider))
  const conferenceName = conference ? t(conference.label) : appName
  return {
    logo: conference ? conference.logo : platform === 'slack' ? slackLogo : undefined,
    name: platform === 'browser' && conferenceName !== appName ? t`${conferenceName} in ${appName}` : conferenceName,
  }
}

/** Offers to record a meeting that has begun in another application. */
export function DetectedMeetingCard(props: DetectedMeetingCardProps) {
  // What remains after the named props are the pointer handlers, which go to the frame so that
  // they cover the whole card.
  const { prompt, paused, onStartRecording, onDismiss, ...pointer } = props
  const { t, i18n } = useLingui()
  const { meetingUrl, calendarEvent, starting } = prompt
  const { logo, name } = useMeetingSource(prompt)
  // Only a null or undefined title gets the fallback; an empty string would be kept.
  const title = prompt.title ?? t`Meeting detected`
  // While the prompt is starting, the button shows as loading and the countdown is left out, so
  // the card can't time out in the middle of a start.
  return (
    <PromptCardFrame
      {...pointer}
      onDismiss={onDismiss}
      countdown={!starting && <CountdownBar seconds={DETECTED_SECONDS} paused={paused} onEnd={onDismiss} />}
      action={
        <>
          <Button variant="primary" size="sm" loading={starting} onClick={onStartRecording}>
            {t`Start recording`}
          </Button>
          {meetingUrl && (
            <Button
              variant="ghost"
              size="sm"
              IconEnd={ArrowUpRightIcon}
              nativeButton={false}
              render={<a href={meetingUrl} target="_blank" rel="noreferrer" />}
            >
              {t`Open meeting link`}
            </Button>
          )}
        </>
      }
    >
      <div {...stylex.props(styles.head, promptHead)}>
        <span aria-hidden {...stylex.props(styles.logo)}>
          {logo ? (
            <img src={logo} alt="" {...stylex.props(styles.picture)} />
          ) : (
            <VideoCameraIcon {...stylex.props(iconSizeStyles.lg)} />
          )}
        </span>
        <div {...stylex.props(styles.texts)}>
          <Text variant="label2" color="textPrimary" truncate title={title}>
            {title}
          </Text>
          <Text variant="body3" color="textSecondary" truncate>
            {name}
          </Text>
          {calendarEvent && (
            <Text variant="body3" color="textTertiary" truncate>
              {formatDateTimeRange(calendarEvent.start_at, calendarEvent.end_at, i18n)}
            </Text>
          )}
        </div>
      </div>
    </PromptCardFrame>
  )
}

/**
 * The zero minWidth on head and texts lets these flex items shrink below the width of their
 * content, which truncation needs; otherwise a long title would widen the card. The logo tile
 * doesn't shrink, and a picture of at most 28 by 20 fits inside its 36 by 36.
 */
const styles = stylex.create({
  head: { display: 'flex', alignItems: 'flex-start', gap: spacing.md, minWidth: 0 },
  logo: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    width: 36,
    height: 36,
    borderRadius: radii.lg,
    backgroundColor: colors.bgMuted,
    color: colors.textSecondary,
  },
  picture: { display: 'block', maxWidth: 28, maxHeight: 20, objectFit: 'contain' },
  texts: { display: 'flex', flexDirection: 'column', flexGrow: 1, minWidth: 0 },
})
