import { expect } from 'vitest'
import { FIGURE_MARK } from './mark.ts'

interface Limit {
  atMost?: number
  atLeast?: number
  unit?: string
  digits?: number
}

/** Shows a figure with its limit, and fails the run when the limit is missed. */
export function figure(name: string, value: number, { atMost, atLeast, unit = '', digits = 2 }: Limit): void {
  const limit = atMost === undefined ? `at least ${atLeast}` : `at most ${atMost}`
  console.log(`${FIGURE_MARK}${name}: ${value.toFixed(digits)}${unit && ` ${unit}`} (${limit})`)
  if (atMost !== undefined) expect.soft(value, name).toBeLessThanOrEqual(atMost)
  if (atLeast !== undefined) expect.soft(value, name).toBeGreaterThanOrEqual(atLeast)
}

export const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!
