import type { ComponentPropsWithoutRef, MouseEvent } from 'react'
import type { ExtraProps } from 'react-markdown'
import { useRecordingPlayer } from '../../recordings/player/useRecordingPlayer.ts'
import { parseTimeParam } from '../timestamps.ts'

/** The second of the recording to which the address leads, when it is one of this page. */
function secondsOf(href: string): number | null {
  const url = new URL(href, location.href)
  const isThisPage = url.origin === location.origin && url.pathname === location.pathname
  return isThisPage ? parseTimeParam(url.searchParams.get('t')) : null
}

/** A link of a recording's summary. One that names a time moves the player. */
export function TimestampLink({ node: _, href, ...link }: ComponentPropsWithoutRef<'a'> & ExtraProps) {
  const seek = useRecordingPlayer((player) => player.seek)
  const followTime = (event: MouseEvent) => {
    const seconds = href ? secondsOf(href) : null
    if (seconds === null) return
    event.preventDefault()
    seek(seconds)
  }
  return <a {...link} href={href} onClick={followTime} />
}
