/*
 * Shows the radios and the radio cards in the states worth looking at: chosen, small, disabled one
 * by one and disabled as a group. The groups keep their own value, since they get only a
 * `defaultValue`.
 */
import { LockIcon } from '@phosphor-icons/react/Lock'
import { UsersIcon } from '@phosphor-icons/react/Users'
import * as stylex from '@stylexjs/stylex'
import type { Stories } from '../kit/stories.ts'
import { Row } from '../layout/Row.tsx'
import { Radio, RadioGroup } from './Radio.tsx'
import { RadioCard } from './RadioCard.tsx'

export const stories: Stories = {
  // One list covers three cases: `week` is the small size, `month` is chosen at the start and
  // `year` can't be chosen. In the second group the radios get `disabled` from the group.
  Radios: () => (
    <Row gap="xl4">
      <RadioGroup defaultValue="month" aria-label="Period">
        {['week', 'month', 'year'].map((value) => (
          <Row key={value} gap="md" align="center">
            <Radio value={value} aria-label={value} size={value === 'week' ? 'sm' : 'md'} disabled={value === 'year'} />
            {value}
          </Row>
        ))}
      </RadioGroup>
      <RadioGroup defaultValue="on" orientation="horizontal" aria-label="Disabled" disabled>
        <Radio value="on" aria-label="On" />
        <Radio value="off" aria-label="Off" />
      </RadioGroup>
    </Row>
  ),
  // The last card has neither an icon nor a way to be chosen, which shows that its radio still
  // stands at the end of the row.
  Cards: () => (
    <RadioGroup defaultValue="team" orientation="horizontal" aria-label="Access" style={styles.cards}>
      <RadioCard
        value="team"
        title="Everyone"
        description="All members of the workspace can open it."
        Icon={UsersIcon}
      />
      <RadioCard
        value="private"
        title="Only you"
        description="Nobody else finds it, not even by search."
        Icon={LockIcon}
      />
      <RadioCard value="link" title="Anyone with the link" description="Not in your plan." disabled />
    </RadioGroup>
  ),
}

const styles = stylex.create({ cards: { width: 640 } })
