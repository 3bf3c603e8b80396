/*
 * Lays out the top of a recording's page: icon and title in one row, and below it a wrapping row
 * of properties. Each property sits in its own Property, which disappears when its content renders
 * nothing. For that to work, a dot must not stand in a Property whose button may turn out empty,
 * so such buttons are given the dot and place it themselves.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Recording } from '~/api/index.ts'
import { formatDuration } from '~/ui/format/format.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { EntityAccessoryPicker } from '../../../entities/EntityAccessoryPicker.tsx'
import { WorkItemLinksButton } from '../../../entities/work/WorkItemLinksButton.tsx'
import { AccountButton } from './AccountButton.tsx'
import { CalendarEventButton } from './CalendarEventButton.tsx'
import { LanguageButton } from './LanguageButton.tsx'
import { ParticipantsButton } from './ParticipantsButton.tsx'
import { Property, PropertyDot, PropertyRow, PropertyText } from './Property.tsx'
import { RelatedItemsButton } from './RelatedItemsButton.tsx'

/** The recording's icon and title, and everything about it that can be changed in place. */
export function RecordingHeader({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  // A duration of null or 0 leaves out its whole property, dot included.
  const { id, workspace_id, title, duration, capabilities } = recording
  const canUpdate = capabilities.can_update
  // Shared by the two link buttons. RelatedItemsButton renders the leading dot only together with
  // its button; a dot written directly into the Property would keep it from being empty, and a
  // lone dot would show.
  const links = { workspaceId: workspace_id, entityId: id, canUpdate, leading: <PropertyDot /> }
  return (
    <Column gap="md">
      <Row align="center" gap="md">
        <EntityAccessoryPicker entity={recording} type="recording" />
        <Text as="h1" variant="heading2" style={styles.title}>
          {title}
        </Text>
      </Row>
      <PropertyRow>
        <Property>
          <ParticipantsButton recording={recording} />
        </Property>
        <Property>
          <PropertyDot />
          <CalendarEventButton recording={recording} />
        </Property>
        <Property>
          <AccountButton recording={recording} />
        </Property>
        {Boolean(duration) && (
          <Property>
            <PropertyDot />
            <PropertyText>{formatDuration(duration!, t, true)}</PropertyText>
          </Property>
        )}
        <Property>
          <LanguageButton recording={recording} />
        </Property>
        <Property>
          <RelatedItemsButton {...links} hideWhenEmpty />
        </Property>
        <Property tight>
          <WorkItemLinksButton {...links} />
        </Property>
      </PropertyRow>
    </Column>
  )
}

/**
 * A flex item won't shrink below its content by default, so minWidth 0 together with breaking
 * anywhere lets a title of one very long word wrap instead of pushing the row wider.
 */
const styles = stylex.create({ title: { minWidth: 0, margin: 0, overflowWrap: 'anywhere' } })
