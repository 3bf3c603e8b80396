import { useEffect, useRef, useState, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { useFreeRoom } from './useFreeRoom.ts'

interface LateCardProps {
  /** Its height is kept under it. */
  name: string
  isLoading: boolean
  /** Null when there is nothing to say. */
  children: ReactNode
}

/** A card below the sidebar's entries that has the room of last time at once, or they would move when it arrives. */
export function LateCard({ name, isLoading, children }: LateCardProps) {
  const key = `sidebar-room-${name}`
  const room = useRef<HTMLDivElement>(null)
  const [lastHeight] = useState(() => Number(localStorage.getItem(key)))
  const hasRoom = useFreeRoom(children !== null, lastHeight > 0)
  useEffect(() => {
    // The sidebar is drawn twice, once out of sight.
    if (!isLoading && room.current!.checkVisibility()) localStorage.setItem(key, String(room.current!.offsetHeight))
  }, [key, isLoading, hasRoom, children])

  return (
    <div ref={room} {...stylex.props(styles.room, isLoading && styles.lastHeight(lastHeight))}>
      {hasRoom && children}
    </div>
  )
}

const styles = stylex.create({
  // In a low window the entries need their room more.
  room: { display: { default: 'flow-root', '@media (max-height: 640px)': 'none' } },
  lastHeight: (height: number) => ({ minHeight: height }),
})
