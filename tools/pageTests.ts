import React from 'react'
import { flushSync } from 'react-dom'

// Tests may stop the clock.
const { setTimeout } = globalThis

/** React's build for users lacks it: makes a change, and comes back when it shows and its effects have run. */
React.act = async <Value>(change: () => Value | Promise<Value>) => {
  const done = flushSync(change)
  await new Promise((resolve) => setTimeout(resolve))
  return done
}
