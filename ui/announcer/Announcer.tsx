import { useEffect, useState } from 'react'
import { UnseenText } from '../text/UnseenText.tsx'
import { hearAnnouncements } from './announce.ts'

/** Stands once in each window: only what changes in an element that was there before is read out. */
export function Announcer() {
  const [{ text, count }, setLast] = useState({ text: '', count: 0 })
  useEffect(() => hearAnnouncements((next) => setLast((last) => ({ text: next, count: last.count + 1 }))), [])
  return (
    <UnseenText aria-live="polite">
      {/* Anew each time, so that the same text is heard again. */}
      <span key={count}>{text}</span>
    </UnseenText>
  )
}
