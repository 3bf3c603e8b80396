const differences = new WeakMap<object, number>()

/**
 * The time now, to compare with a moment that the host names in this record: by the computer's clock as it was set when
 * the record came. The user may set it anew meanwhile.
 */
export function hostTimeFor(record: object): number {
  const difference = differences.get(record) ?? Date.now() - performance.now()
  differences.set(record, difference)
  return difference + performance.now()
}
