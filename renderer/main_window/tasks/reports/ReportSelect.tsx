/*
 * Puts a visible label beside a small select and passes value, items and change handler straight
 * through, so the caller owns the choice.
 */
import * as stylex from '@stylexjs/stylex'
import { Row } from '~/ui/layout/Row.tsx'
import { OptionSelect } from '~/ui/select/OptionSelect.tsx'
import { Text } from '~/ui/text/Text.tsx'

export interface ReportSelectProps<Value extends string> {
  label: string
  value: Value
  items: readonly { value: Value; label: string }[]
  onValueChange: (value: Value) => void
}

/**
 * The label is also given to the select as its accessible name, since the text beside it isn't
 * tied to it.
 */
export const ReportSelect = <Value extends string>({ label, ...select }: ReportSelectProps<Value>) => (
  <Row gap="sm" align="center">
    <Text variant="caption" color="textTertiary" style={styles.label}>
      {label}
    </Text>
    <OptionSelect {...select} aria-label={label} size="sm" fullWidth={false} />
  </Row>
)

const styles = stylex.create({ label: { whiteSpace: 'nowrap' } })
