import { replaceEqualDeep } from '@tanstack/react-query'

/** The same content, whatever the order of its members. */
export const isSameValue = (one: unknown, other: unknown): boolean => replaceEqualDeep(one, other) === one

/**
 * Brings what was changed in one copy of a list into the list as it is by now: a request that replaces all of it must
 * not take back what others have added, changed or removed since.
 */
export function mergeLists<Item>(
  from: readonly Item[],
  to: readonly Item[],
  current: readonly Item[],
  keyOf: (item: Item) => unknown = (item) => item,
): Item[] {
  const byKey = (items: readonly Item[]) => new Map(items.map((item) => [keyOf(item), item]))
  const [before, own, stored] = [byKey(from), byKey(to), byKey(current)]
  return orderKeys(before, own, stored).flatMap((key) => {
    const isChanged = !isSameValue(before.get(key), own.get(key))
    const item = (isChanged ? own : stored).get(key)
    return item === undefined ? [] : [item]
  })
}

type Keyed = ReadonlyMap<unknown, unknown>

/** As they are stored, unless one has moved them oneself. What only one of both lists has keeps its place in it. */
function orderKeys(before: Keyed, own: Keyed, stored: Keyed): unknown[] {
  const common = (one: Keyed, other: Keyed) => [...one.keys()].filter((key) => other.has(key))
  const isMoved = !isSameValue(common(before, own), common(own, before))
  const [first, second] = isMoved ? [own, stored] : [stored, own]
  const keys = [...first.keys()]
  let place = keys.length
  for (const key of [...second.keys()].toReversed()) {
    const known = keys.indexOf(key)
    if (known < 0) keys.splice(place, 0, key)
    else place = known
  }
  return keys
}
