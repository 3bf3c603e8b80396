import { useRef, useState } from 'react'
import type { Id } from '~/api/index.ts'
import { useFailureToast } from '../errors/useFailureToast.ts'
import { mergeLists } from './mergeLists.ts'

interface SharedListOptions {
  /** As the page knows it. */
  stored: readonly { id: Id }[]
  /** Reads it as it is by now. */
  read: () => Promise<readonly { id: Id }[]>
  /** Replaces it. */
  save: (ids: Id[]) => Promise<unknown>
  /** "Couldn't …" */
  failureTitle: string
  /** So many stay: who takes one away while somebody else takes the others changes nothing. */
  minimum?: number
}

const idsOf = (records: readonly { id: Id }[]) => records.map(({ id }) => id)

/**
 * People or teams that are saved as a whole at every tick. Each tick shows at once, and is brought into the list as it
 * is by then, one after the other.
 */
export function useSharedList({ stored, read, save, failureTitle, minimum = 0 }: SharedListOptions) {
  const showFailure = useFailureToast()
  const [ticks, setTicks] = useState<{ from: Id[]; to: Id[] }[]>([])
  const last = useRef(Promise.resolve())
  const ids = ticks.reduce((list, { from, to }) => mergeLists(from, to, list), idsOf(stored))

  function choose(to: Id[], onSuccess?: () => void): void {
    const tick = { from: ids, to }
    setTicks((latest) => [...latest, tick])
    last.current = last.current.then(async () => {
      try {
        const current = idsOf(await read())
        const merged = mergeLists(tick.from, to, current)
        const next = merged.length < minimum ? current : merged
        await save(next)
        onSuccess?.()
      } catch (error) {
        showFailure(failureTitle, error)
      }
      // The cache tells of the answer a task later.
      setTimeout(() => setTicks((latest) => latest.filter((each) => each !== tick)))
    })
  }

  return { ids, choose }
}
