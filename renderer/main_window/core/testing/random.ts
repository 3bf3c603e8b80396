/** Numbers that look random and are the same in every run. */
export function createRandom(seed: number) {
  let state = seed * 2_654_435_761 + 1
  const random = () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    // `>>> 0` makes the number unsigned, at most 4,294,967,295, so the result is at least 0 and
    // below 1.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4_294_967_296
  }
  const below = (limit: number) => Math.floor(random() * limit)
  // Needs a non-empty list: `below(0)` is 0, and `items[0]` would be undefined.
  const pick = <Item>(items: readonly Item[]): Item => items[below(items.length)]!
  return { random, below, pick }
}

export type Random = ReturnType<typeof createRandom>
