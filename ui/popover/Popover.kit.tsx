/*
 * Shows the two uses of a popover: a panel that opens from a trigger and takes the focus, and a
 * list of suggestions that opens by what is typed. The second has no trigger, so it gives the
 * popover an open state, derived from its text, and an element to stand at.
 */
import { useRef, useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../button/Button.tsx'
import { TextInput } from '../field/TextInput.tsx'
import type { Stories } from '../kit/stories.ts'
import { Column } from '../layout/Column.tsx'
import { Row } from '../layout/Row.tsx'
import { Text } from '../text/Text.tsx'
import { Popover, PopoverClose, PopoverContent, PopoverTrigger } from './Popover.tsx'

/** Opens under the field while its text holds an @, and leaves the focus in it. */
function Suggestions() {
  const [text, setText] = useState('')
  // The wrapper around the input serves as anchor, which gives the popup both its place and its
  // width.
  const field = useRef<HTMLDivElement>(null)
  // Whether it is open follows from the text, so a request to close can be met only by changing
  // the text. Emptying it removes the @ as well.
  return (
    <Popover open={text.includes('@')} onOpenChange={(open) => !open && setText('')}>
      <div ref={field}>
        <TextInput value={text} onValueChange={setText} placeholder="Type @" aria-label="Message" />
      </div>
      <PopoverContent
        anchor={field}
        align="start"
        variant="list"
        matchAnchorWidth
        initialFocus={false}
        finalFocus={false}
        role="presentation"
      >
        <Column role="listbox" aria-label="People">
          {['An', 'Bình', 'Chi'].map((name) => (
            <Text key={name} role="option" aria-selected={false} style={styles.option}>
              {name}
            </Text>
          ))}
        </Column>
      </PopoverContent>
    </Popover>
  )
}

/**
 * The panel is left to manage its own open state: the trigger opens it and PopoverClose closes it
 * from within.
 */
export const stories: Stories = {
  'Panel and suggestions': () => (
    <Row gap="md">
      <Popover>
        <PopoverTrigger render={<Button variant="outline">Filter</Button>} />
        <PopoverContent align="start" aria-label="Filter">
          <Column gap="lg">
            <Text color="textSecondary">Any content can stand in a popover. It grows with it up to a width.</Text>
            <TextInput placeholder="Name" aria-label="Name" />
            <PopoverClose render={<Button size="sm">Done</Button>} />
          </Column>
        </PopoverContent>
      </Popover>
      <Suggestions />
    </Row>
  ),
}

/**
 * Gives the options their own inner spacing.
 */
const styles = stylex.create({ option: { paddingBlock: 6, paddingInline: 12 } })
