import { useLayoutEffect, useRef, useState } from 'react'
import { joinTime, splitTime, type Segments } from './segments.ts'

/** The parts as they are shown, which follow `value` whenever it changes; undefined leaves the field to itself. */
export function useSegments(value: string | undefined, defaultValue: string, withSeconds: boolean) {
  const [state, setState] = useState({ value, withSeconds, segments: splitTime(value ?? defaultValue, withSeconds) })
  if (state.value !== value || state.withSeconds !== withSeconds) {
    setState({ value, withSeconds, segments: splitTime(value ?? joinTime(state.segments), withSeconds) })
  }

  // One key can change two parts, before anything is drawn again: see what follows a complete part.
  const latest = useRef(state.segments)
  useLayoutEffect(() => {
    latest.current = state.segments
  }, [state.segments])

  const store = (segments: Segments) => {
    latest.current = segments
    setState((known) => ({ ...known, segments }))
  }
  return { segments: state.segments, latest: () => latest.current, store }
}
