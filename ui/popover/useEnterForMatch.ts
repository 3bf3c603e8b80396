import { useEffect, useEffectEvent, useRef, type KeyboardEvent } from 'react'

/**
 * For the keys of a search that is answered a moment later: Enter takes the first match, also one that is still to come unless
 * another key follows in it. `settled` is false while the list belongs to an earlier text.
 */
export function useEnterForMatch(settled: boolean, choose: () => void) {
  const isWanted = useRef(false)
  const chooseWanted = useEffectEvent(() => {
    if (isWanted.current) choose()
    isWanted.current = false
  })
  useEffect(() => {
    if (settled) chooseWanted()
  }, [settled])
  return ({ key, nativeEvent }: KeyboardEvent) => {
    // Who goes on to the next field by Tab, or back, still wants it.
    if (key === 'Tab' || key === 'Shift') return
    isWanted.current = key === 'Enter' && !nativeEvent.isComposing
    if (!settled || !isWanted.current) return
    isWanted.current = false
    choose()
  }
}
