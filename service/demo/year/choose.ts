/** A number that is always the same for an index and a question, without a pattern that shows. */
export function numberFor(index: number, question = 0): number {
  let hash = Math.imul(index + 1, 0x9e3779b1) ^ Math.imul(question + 1, 0x85ebca6b)
  hash = Math.imul(hash ^ (hash >>> 15), 0x2c1b3c6d)
  return (hash ^ (hash >>> 12)) >>> 0
}

export const choose = <Item>(list: readonly Item[], index: number, question = 0): Item =>
  list[numberFor(index, question) % list.length]!

/** `count` rows, made one after another. */
export const times = <Row>(count: number, make: (index: number) => Row): Row[] =>
  Array.from({ length: count }, (_, index) => make(index))
