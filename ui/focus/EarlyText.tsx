import { useEffect, useEffectEvent, useState } from 'react'
import { msg } from '@lingui/core/macro'
import * as stylex from '@stylexjs/stylex'
import { useCopy } from '../clipboard/useCopy.ts'
import { typographyStyles } from '../scales.ts'
import { useToastManager } from '../toast/toastManager.ts'
import { colors, layers, motion, radii, shadows, sizes, spacing } from '../tokens.stylex'
import { useKitText } from '../useKitText.ts'
import { keepEarlyKeys } from './earlyKeys.ts'
import { isWriting } from './keyPlaces.ts'

/** Shows what is typed for a dialog, list or page that isn't there yet. Stands once in a window. */
export function EarlyText() {
  const translate = useKitText()
  const toasts = useToastManager()
  const { copy } = useCopy()
  const [text, setText] = useState('')

  const giveBack = useEffectEvent((lost: string) => {
    const notice = toasts.add({
      title: translate(msg`Couldn't enter what you typed`),
      description: lost,
      type: 'danger',
      timeout: 0,
      actionProps: {
        children: translate(msg`Copy`),
        onClick() {
          void copy(lost)
          toasts.close(notice)
        },
      },
    })
  })
  useEffect(() => keepEarlyKeys({ show: setText, giveBack }), [])
  if (!text) return null
  const { left, top } = document.activeElement!.getBoundingClientRect()
  return (
    // Screen readers have said the keys already.
    <div
      aria-hidden
      {...stylex.props(typographyStyles.body1, styles.text, isWriting() ? styles.above(left, top) : styles.inPage)}
    >
      {text}
    </div>
  )
}

const appear = stylex.keyframes({ from: { opacity: 0 } })

const styles = stylex.create({
  text: {
    position: 'fixed',
    zIndex: layers.zIndexTooltip,
    paddingBlock: spacing.xs,
    paddingInline: spacing.md,
    overflowWrap: 'anywhere',
    whiteSpace: 'pre-wrap',
    pointerEvents: 'none',
    backgroundColor: colors.bgElevated,
    color: colors.textSecondary,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.md,
    boxShadow: shadows.shadowMd,
    // Mostly it is written where it belongs before one would see it.
    animationName: appear,
    animationDuration: motion.durationNormal,
    animationDelay: '250ms',
    animationFillMode: 'backwards',
  },
  above: (left: number, top: number) => ({
    left,
    maxWidth: `calc(100vw - ${left}px - ${spacing.xl})`,
    // A long text grows over what is above, and stays in the window.
    bottom: `min(100vh - ${top}px + ${spacing.xs}, 100vh - ${sizes.headerHeight})`,
  }),
  inPage: { maxWidth: 360, left: '50%', top: `calc(${sizes.headerHeight} * 3)`, transform: 'translateX(-50%)' },
})
