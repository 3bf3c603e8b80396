import type { Fragment } from '@milkdown/prose/model'

/** What differs between two contents, from the first difference to the last; null when nothing does. */
export function contentDifference(
  before: Fragment,
  after: Fragment,
): { start: number; end: number; endAfter: number } | null {
  const start = before.findDiffStart(after)
  const ends = before.findDiffEnd(after)
  if (start === null || !ends) return null
  // Of two equal letters side by side either may be the new one: both searches have passed the other then.
  const overlap = Math.max(0, start - Math.min(ends.a, ends.b))
  return { start, end: ends.a + overlap, endAfter: ends.b + overlap }
}
