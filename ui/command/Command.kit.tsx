/*
 * Shows a search panel whose list of results can grow. One component keeps two pieces of state,
 * how many recordings are drawn and which value was chosen last, and prints that value below the
 * list. The exported record ties the component to its title.
 */
import { useState } from 'react'
import { FileTextIcon } from '@phosphor-icons/react/FileText'
import { VideoCameraIcon } from '@phosphor-icons/react/VideoCamera'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../button/Button.tsx'
import type { Stories } from '../kit/stories.ts'
import { colors } from '../tokens.stylex'
import { Command, CommandEmpty, CommandGroup, CommandInput, CommandItem, CommandList } from './Command.tsx'

function Results() {
  // Grows by 8 with a press of the button below, from 8 to 16 to 24. Rows are added only at the
  // end, so an index as key keeps naming the same recording.
  const [count, setCount] = useState(8)
  // Receives an item's `value`, not its visible text: choosing the row "Weekly meeting 1" prints
  // `recording 0`.
  const [chosen, setChosen] = useState('')
  return (
    <Command label="Items" style={styles.panel}>
      <CommandInput />
      <CommandList
        label="Items"
        fixedHeight
        state={<CommandEmpty>No items found</CommandEmpty>}
        more={
          <Button variant="ghost" size="sm" fullWidth onClick={() => setCount(count + 8)}>
            Load more
          </Button>
        }
      >
        <CommandGroup heading="Recordings">
          {Array.from({ length: count }, (_, index) => (
            <CommandItem key={index} value={`recording ${index}`} Icon={VideoCameraIcon} onSelect={setChosen}>
              Weekly meeting {index + 1}
            </CommandItem>
          ))}
        </CommandGroup>
        <CommandGroup heading="Files">
          <CommandItem value="file" Icon={FileTextIcon} onSelect={setChosen}>
            Roadmap
          </CommandItem>
          <CommandItem value="locked" disabled Icon={FileTextIcon}>
            Contract
          </CommandItem>
        </CommandGroup>
      </CommandList>
      <output>{chosen}</output>
    </Command>
  )
}

export const stories: Stories = { 'Search with results': Results }

const styles = stylex.create({ panel: { width: 360, border: `1px solid ${colors.borderSubtle}` } })
