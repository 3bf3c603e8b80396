import { inject } from 'vitest'
import type { Build } from './build.ts'

const answer = await fetch(inject('buildAddress'))
if (!answer.ok) throw new Error(await answer.text())

/** The client as it was built for this run. */
export const built = (await answer.json()) as Build
