/*
 * Holds the fixed choices for weekdays and reminder intervals, each a number with its label. The
 * labels are message descriptors and not finished text, so a component has to pass them through
 * its translator when it renders.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'

/** The choices of the workspace's settings. */

export type Weekday = 1 | 2 | 3 | 4 | 5 | 6 | 7

/** Monday is 1. */
export const WEEKDAYS: readonly Weekday[] = [1, 2, 3, 4, 5, 6, 7]
/**
 * The Record type demands a label for each of the seven numbers. JavaScript's getDay() gives 0 for
 * Sunday, so its result needs converting before it can be a key here.
 */
export const WEEKDAY_LABELS: Record<Weekday, MessageDescriptor> = {
  1: msg`Monday`,
  2: msg`Tuesday`,
  3: msg`Wednesday`,
  4: msg`Thursday`,
  5: msg`Friday`,
  6: msg`Saturday`,
  7: msg`Sunday`,
}

type Options<Value> = readonly { value: Value; label: MessageDescriptor }[]

/** Weeks between the updates that a project is expected to have. */
export const REMINDER_INTERVAL_OPTIONS: Options<number> = [
  { value: 0, label: msg`No expectation` },
  { value: 1, label: msg`Every week` },
  { value: 2, label: msg`Every 2 weeks` },
  { value: 3, label: msg`Every 3 weeks` },
  { value: 4, label: msg`Every 4 weeks` },
  { value: 5, label: msg`Every 5 weeks` },
  { value: 6, label: msg`Every 6 weeks` },
  { value: 7, label: msg`Every 7 weeks` },
  { value: 8, label: msg`Every 8 weeks` },
]
