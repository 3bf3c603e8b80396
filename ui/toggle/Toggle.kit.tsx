/*
 * Shows toggles in their sizes and variants, next to a group of icons of which one is chosen. Two
 * small components hold the state for the samples whose value is controlled; the others start from
 * `defaultPressed` or unpressed.
 */
import { useState } from 'react'
import { BellIcon } from '@phosphor-icons/react/Bell'
import { KanbanIcon } from '@phosphor-icons/react/Kanban'
import { ListIcon } from '@phosphor-icons/react/List'
import type { Stories } from '../kit/stories.ts'
import { Row } from '../layout/Row.tsx'
import { IconToggles } from './IconToggles.tsx'
import { Toggle } from './Toggle.tsx'

/**
 * Holds the pressed state itself, because the label changes with it.
 */
function Subscribe() {
  const [pressed, setPressed] = useState(false)
  return (
    <Toggle pressed={pressed} onPressedChange={setPressed} Icon={BellIcon}>
      {pressed ? 'Unsubscribe' : 'Subscribe'}
    </Toggle>
  )
}

/**
 * The union in the state also types the options, so a value outside it doesn't compile.
 */
function View() {
  const [value, setValue] = useState<'list' | 'board'>('list')
  return (
    <IconToggles
      aria-label="View"
      value={value}
      onValueChange={setValue}
      options={[
        { value: 'list', label: 'List view', Icon: ListIcon },
        { value: 'board', label: 'Board view', Icon: KanbanIcon },
      ]}
    />
  )
}

/**
 * Toggles with nothing but an icon get an `aria-label`, as they have no text to be named by.
 */
export const stories: Stories = {
  'Toggles and a group': () => (
    <Row gap="lg" align="center">
      <Subscribe />
      <Toggle size="sm" Icon={BellIcon} aria-label="Notify" defaultPressed />
      <Toggle Icon={BellIcon} aria-label="Notify" rounded defaultPressed />
      <Toggle size="sm" variant="outline" rounded defaultPressed>
        👍 3
      </Toggle>
      <Toggle size="sm" variant="outline" rounded>
        🎉 1
      </Toggle>
      <Toggle disabled>Disabled</Toggle>
      <View />
    </Row>
  ),
}
