import { useEffect, useEffectEvent, useState } from 'react'

/** What a composer sends while its files are on their way goes with them. `submit` looks whether they have arrived. */
export function useSendWithFiles(isUploading: boolean, submit: (text: string) => void) {
  const [waiting, setWaiting] = useState<string>()
  const submitWaiting = useEffectEvent(() => {
    setWaiting(undefined)
    if (waiting !== undefined) submit(waiting)
  })
  useEffect(() => {
    // oxlint-disable-next-line react/set-state-in-effect -- an upload ends by itself
    if (!isUploading) submitWaiting()
  }, [isUploading])
  return { isWaiting: waiting !== undefined, send: isUploading ? setWaiting : submit }
}
