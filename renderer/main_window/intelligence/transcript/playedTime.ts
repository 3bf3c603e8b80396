interface Span {
  start: number
  end: number
}

/** Its last moment counts too. */
export const isPlayed = ({ start, end }: Span, time: number | undefined): boolean =>
  time !== undefined && start <= time && time <= end

/**
 * The player's position changes four times a second. This gives the same moment for all in which the same captions are
 * played, so that the transcript is drawn again only where one begins or ends.
 */
export function createMomentFinder(captions: readonly Span[]): (time: number) => number {
  const edges = [...new Set(captions.flatMap(({ start, end }) => [start, end]))].toSorted((a, b) => a - b)
  return (time) => {
    let [low, high] = [0, edges.length]
    while (low < high) {
      const middle = (low + high) >>> 1
      if (edges[middle]! < time) low = middle + 1
      else high = middle
    }
    const [before = -Infinity, next = Infinity] = [edges[low - 1], edges[low]]
    if (next === time) return time
    return Number.isFinite(before + next) ? (before + next) / 2 : before === -Infinity ? before : next
  }
}
