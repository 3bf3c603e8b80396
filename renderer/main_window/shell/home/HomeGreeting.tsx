/*
 * Greets the user by first name, with a title and emoji chosen by the hour and the date below.
 * Until hydration is reported, both lines hold only a blank, since the hour and date depend on the
 * clock and time zone of where they are rendered.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { formatDate } from '~/ui/format/format.ts'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { useSession } from '../../core/session/session.ts'
import { useIsHydrated } from '../../core/useIsHydrated.ts'
import { useNow } from '../../core/useNow.ts'

/**
 * A no-break space, which keeps the height of a line where an ordinary space would collapse, so
 * nothing jumps when the text comes in.
 */
const NOTHING_YET = '\u00a0'

export function HomeGreeting() {
  const { t, i18n } = useLingui()
  const now = useNow()
  const isHydrated = useIsHydrated()
  const [firstName = ''] = useSession().session.user.name.split(' ')
  const hour = now.getHours()
  // Hours 0 to 11 are morning, 12 to 17 afternoon and 18 to 23 evening.
  const [title, emoji] =
    hour < 12
      ? [t`Good morning, ${firstName}`, '☀️']
      : hour < 18
        ? [t`Good afternoon, ${firstName}`, '🌤️']
        : [t`Good evening, ${firstName}`, '🌙']
  const date = formatDate(i18n, now, { weekday: 'long', month: 'short', day: 'numeric' })
  return (
    <div {...stylex.props(styles.greeting)}>
      <Text as="h2" variant="heading2" color="textPrimary" align="center" style={styles.title}>
        {isHydrated ? title : NOTHING_YET}
      </Text>
      <Text as="p" variant="label1" color="textTertiary" align="center">
        {isHydrated ? `${emoji} ${date}` : NOTHING_YET}
      </Text>
    </div>
  )
}

const styles = stylex.create({
  greeting: { display: 'flex', flexDirection: 'column', gap: spacing.xs, paddingBlock: 16 },
  title: { fontWeight: 400 },
})
