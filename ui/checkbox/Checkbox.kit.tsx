/*
 * Shows both sizes of the checkbox, each in a row with its states. The boxes aren't controlled, so
 * the enabled ones can be tried out, and `aria-label` names them because no text stands beside
 * them.
 */
import type { Stories } from '../kit/stories.ts'
import { Row } from '../layout/Row.tsx'
import { Checkbox } from './Checkbox.tsx'

export const stories: Stories = {
  States: () => (
    <Row gap="md">
      {(['sm', 'md'] as const).map((size) => (
        <Row key={size} gap="md" align="center">
          <Checkbox size={size} aria-label="Off" />
          <Checkbox size={size} aria-label="On" defaultChecked />
          <Checkbox size={size} aria-label="Some" indeterminate />
          <Checkbox size={size} aria-label="Off, disabled" disabled />
          <Checkbox size={size} aria-label="On, disabled" disabled defaultChecked />
        </Row>
      ))}
    </Row>
  ),
}
