/**
 * The most of these places that stand in rising order, as their indexes in the list; a place may be missing. What isn't
 * among them has moved.
 */
export function longestInOrder(places: readonly (number | undefined)[]): number[] {
  /** For each length the index at which a run of it ends lowest. */
  const ends: number[] = []
  const before = new Map<number, number | undefined>()
  places.forEach((place, index) => {
    if (place === undefined) return
    let [low, high] = [0, ends.length]
    while (low < high) {
      const middle = (low + high) >> 1
      if (places[ends[middle]!]! < place) low = middle + 1
      else high = middle
    }
    before.set(index, ends[low - 1])
    ends[low] = index
  })
  const run: number[] = []
  for (let index = ends.at(-1); index !== undefined; index = before.get(index)) run.push(index)
  return run.toReversed()
}
