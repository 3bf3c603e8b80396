/*
 * Shows a lane's icon, its name, cut short when room runs out, and its number of tasks as the
 * locale writes it. An undefined `total` shows nothing, whereas 0 is shown as a number.
 */
import { useLingui } from '@lingui/react/macro'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { StatusCategoryIcon } from '../fields/StatusCategoryIcon.tsx'
import { statusLaneLabel, type StatusLane } from '../statusLanes.ts'

export function LaneHeader({ lane, total }: { lane: StatusLane; total: number | undefined }) {
  const { t, i18n } = useLingui()
  return (
    <Row align="center" gap="md">
      <StatusCategoryIcon besideName category={lane.category} />
      <Text variant="label2" color="textPrimary" truncate>
        {statusLaneLabel(t, lane)}
      </Text>
      {total !== undefined && (
        <Text variant="body3" color="textTertiary">
          {i18n.number(total)}
        </Text>
      )}
    </Row>
  )
}
