import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Recording } from '~/api/index.ts'
import { formatDuration } from '~/ui/format/format.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { MetaDot } from '~/ui/meta-dot/MetaDot.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { EntityAccessoryPicker } from '../../../entities/EntityAccessoryPicker.tsx'
import { AccountButton } from './AccountButton.tsx'
import { CalendarEventButton } from './CalendarEventButton.tsx'
import { LanguageButton } from './LanguageButton.tsx'
import { ParticipantsButton } from './ParticipantsButton.tsx'
import { PropertyText } from './PropertyButton.tsx'
import { RelatedItemsButton } from './RelatedItemsButton.tsx'

/** The recording's icon and title, and everything about it that can be changed in place. */
export function RecordingHeader({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  const { id, workspace_id, title, duration, capabilities } = recording
  const canUpdate = capabilities.can_update
  const links = { workspaceId: workspace_id, entityId: id, canUpdate, leading: <MetaDot /> }
  return (
    <Column gap="sm">
      <Row align="center" gap="md">
        <EntityAccessoryPicker entity={recording} type="recording" />
        <Text as="h1" variant="heading2" style={styles.title}>
          {title}
        </Text>
      </Row>
      <Row align="center" wrap style={styles.properties}>
        <ParticipantsButton recording={recording} />
        <MetaDot />
        <CalendarEventButton recording={recording} />
        <AccountButton recording={recording} />
        {Boolean(duration) && (
          <>
            <MetaDot />
            <PropertyText>{formatDuration(duration!, t, true)}</PropertyText>
          </>
        )}
        <LanguageButton recording={recording} />
        <RelatedItemsButton {...links} hideWhenEmpty />
      </Row>
    </Column>
  )
}

const styles = stylex.create({
  title: { minWidth: 0, margin: 0, overflowWrap: 'anywhere' },
  // Their own space around them lines the first one up with the title.
  properties: { marginInlineStart: -8 },
})
