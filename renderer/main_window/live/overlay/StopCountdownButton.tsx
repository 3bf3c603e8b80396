import { useEffect, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { PromptCountdown } from '~/bridge/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { remainingSeconds } from '../promptCountdown.ts'

const TICK_MS = 250

/** Ends the recording, and says when that happens by itself. */
export function StopCountdownButton({ countdown, onStop }: { countdown: PromptCountdown; onStop: () => void }) {
  const { t, i18n } = useLingui()
  const [, tick] = useState(0)
  useEffect(() => {
    if (countdown.status === 'paused') return undefined
    const timer = setInterval(() => tick((count) => count + 1), TICK_MS)
    return () => clearInterval(timer)
  }, [countdown])
  const remaining = new Intl.NumberFormat(i18n.locale, {
    style: 'unit',
    unit: 'second',
    unitDisplay: 'narrow',
  }).format(remainingSeconds(countdown))
  return (
    <Button variant="primary" size="sm" onClick={onStop} style={styles.button}>
      {t`Stop recording (${remaining})`}
    </Button>
  )
}

// What stands beside it keeps its place from one second to the next.
const styles = stylex.create({ button: { fontVariantNumeric: 'tabular-nums' } })
