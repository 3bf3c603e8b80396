import { useEffect, useState } from 'react'

/** What `load` gave for the present `key`, or its last answer while the next one is on its way. */
export function useLoaded<Value>(key: string, load: (signal: AbortSignal) => Promise<Value>): Value | null {
  const [value, setValue] = useState<Value | null>(null)
  useEffect(() => {
    const loading = new AbortController()
    const { signal } = loading
    load(signal).then(
      (loaded) => signal.aborted || setValue(() => loaded),
      () => signal.aborted || setValue(null),
    )
    return () => loading.abort()
    // oxlint-disable-next-line react/exhaustive-deps -- the key stands for all that `load` reads
  }, [key])
  return value
}
