/*
 * Wraps `copyToClipboard`, which shows the toast, and adds a flag that a success turns on and a
 * timer turns off.
 */
import { useCallback, useEffect, useRef, useState } from 'react'
import { useLingui } from '@lingui/react'
import { useToastManager } from '../toast/toastManager.ts'
import { copyTitles, copyToClipboard, type CopyContent, type CopyTitles } from './clipboard.ts'

const COPIED_MS = 2000

/** For a button that shows for a moment that it has copied. */
export function useCopy() {
  const { _: translate } = useLingui()
  const toastManager = useToastManager()
  const [copied, setCopied] = useState(false)
  const reset = useRef<ReturnType<typeof setTimeout>>(undefined)
  // A button may disappear before its time is up, and its timer goes with it.
  useEffect(() => () => clearTimeout(reset.current), [])

  const copy = useCallback(
    async (content: CopyContent, titles?: Partial<CopyTitles>) => {
      const done = await copyToClipboard(content, translate, toastManager, copyTitles(translate, titles))
      // A failure leaves the flag and a running timer from an earlier success as they are.
      if (!done) return
      setCopied(true)
      // Otherwise the timer of an earlier copy would end the new one's time too soon.
      clearTimeout(reset.current)
      reset.current = setTimeout(() => setCopied(false), COPIED_MS)
    },
    [translate, toastManager],
  )
  return { copy, copied }
}
