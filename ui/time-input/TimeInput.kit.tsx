/*
 * Shows the time input controlled and uncontrolled, in its sizes and in its invalid and disabled
 * states.
 */
import { useState } from 'react'
import type { Stories } from '../kit/stories.ts'
import { Row } from '../layout/Row.tsx'
import { Text } from '../text/Text.tsx'
import { TimeInput } from './TimeInput.tsx'

function Echo() {
  // The time is one string. When it is cleared to an empty one, the text beside the input reads
  // "No time".
  const [time, setTime] = useState('09:30')
  return (
    <Row gap="lg" align="center">
      <TimeInput value={time} onValueChange={setTime} clearable />
      <Text color="textTertiary">{time || 'No time'}</Text>
    </Row>
  )
}

export const stories: Stories = {
  'Controlled, clearable': Echo,
  // These keep their own value, so `defaultValue` only sets where they start.
  Sizes: () => (
    <Row gap="lg" align="center">
      <TimeInput size="sm" />
      <TimeInput defaultValue="12:00" />
      <TimeInput size="lg" withSeconds defaultValue="23:59:08" />
    </Row>
  ),
  'Invalid and disabled': () => (
    <Row gap="lg" align="center">
      <TimeInput invalid defaultValue="9" />
      <TimeInput disabled defaultValue="18:45" clearable />
    </Row>
  ),
}
