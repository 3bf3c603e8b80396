import { useRef, useState } from 'react'
import type { Id } from '~/api/index.ts'

/**
 * A list of people or teams that is saved as a whole at every tick. The stored one follows only with the answer, so a
 * quick second tick builds on what was chosen last.
 */
export function useChosenIds(stored: readonly { id: Id }[], save: (ids: Id[]) => Promise<unknown>) {
  const [chosen, setChosen] = useState<Id[] | null>(null)
  const lastChoice = useRef(0)

  async function choose(ids: Id[]): Promise<void> {
    const choice = ++lastChoice.current
    setChosen(ids)
    await save(ids).catch(() => undefined)
    // The cache tells of the answer a task later.
    setTimeout(() => void (choice === lastChoice.current && setChosen(null)))
  }

  return [chosen ?? stored.map(({ id }) => id), (ids: Id[]) => void choose(ids)] as const
}
