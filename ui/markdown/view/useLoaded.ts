import { useEffect, useState } from 'react'

/** What `load` gave for the present `key`, or its last answer while the next one is on its way. */
export function useLoaded<Value>(key: string, load: () => Promise<Value>): Value | null {
  const [value, setValue] = useState<Value | null>(null)
  useEffect(() => {
    let isCurrent = true
    load().then(
      (loaded) => isCurrent && setValue(() => loaded),
      () => isCurrent && setValue(null),
    )
    return () => {
      isCurrent = false
    }
    // oxlint-disable-next-line react/exhaustive-deps -- the key stands for all that `load` reads
  }, [key])
  return value
}
