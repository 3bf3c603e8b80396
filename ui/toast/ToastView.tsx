/*
 * Draws a single toast from the object that Base UI keeps for it: an icon by type, title,
 * description, an action and a close button. The root gets that object and shares it with the
 * parts inside, which is why title, description and action are given no text here. The conditions
 * around them keep an absent part from leaving an empty element and its gap. Entering, leaving and
 * swiping are styled through the attributes and variables that Base UI sets on the root.
 */
import { Toast as BaseToast } from '@base-ui/react/toast'
import { CheckCircleIcon } from '@phosphor-icons/react/CheckCircle'
import { WarningCircleIcon } from '@phosphor-icons/react/WarningCircle'
import { XIcon } from '@phosphor-icons/react/X'
import { msg } from '@lingui/core/macro'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../button/Button.tsx'
import { iconSizeStyles, textColorStyles, typographyStyles } from '../scales.ts'
import { truncateStyles } from '../text/truncate.ts'
import { colors, motion, radii, shadows, spacing } from '../tokens.stylex'
import { useKitText } from '../useKitText.ts'

/**
 * The keys are the types of toast that have an icon; a new one also needs its place in the check
 * in `ToastView`.
 */
const GLYPHS = {
  success: { Icon: CheckCircleIcon, color: textColorStyles.success },
  danger: { Icon: WarningCircleIcon, color: textColorStyles.danger },
}

/** A whole comment would push the next toasts out of the window. */
const LINES = 6

export function ToastView({ toast }: { toast: BaseToast.Root.ToastObject }) {
  const text = useKitText()
  // Base UI types this as any string, so both names are compared before the lookup; other types
  // give no icon.
  const glyph = toast.type === 'success' || toast.type === 'danger' ? GLYPHS[toast.type] : undefined
  return (
    <BaseToast.Root toast={toast} swipeDirection="right" {...stylex.props(styles.toast)}>
      <BaseToast.Content {...stylex.props(styles.content)}>
        {glyph && (
          <glyph.Icon aria-hidden weight="fill" {...stylex.props(iconSizeStyles.lg, glyph.color, styles.glyph)} />
        )}
        <div {...stylex.props(styles.text)}>
          {toast.title && <BaseToast.Title render={<div />} {...stylex.props(typographyStyles.label2, styles.title)} />}
          {toast.description && (
            <BaseToast.Description
              {...stylex.props(typographyStyles.body2, truncateStyles.lines(LINES), styles.description)}
            />
          )}
          {toast.actionProps && (
            <div {...stylex.props(styles.actions)}>
              <BaseToast.Action render={<Button variant="outline" size="sm" />} />
            </div>
          )}
        </div>
        <BaseToast.Close
          render={<Button variant="ghost" size="sm" Icon={XIcon} style={styles.close} />}
          aria-label={text(msg`Close`)}
        />
      </BaseToast.Content>
    </BaseToast.Root>
  )
}

/**
 * The height comes from a measured variable, because a transition to 0 can't start from `auto`.
 * The distance between toasts is a margin of each toast, so it shrinks together with the height.
 * Delays belong to the properties in their order: slide and fade start at once, height and margin
 * after 0.3 s. Swipe and slide add up, so a toast let go at 120 px leaves towards 140.
 */
const styles = stylex.create({
  toast: {
    flexShrink: 0,
    boxSizing: 'border-box',
    height: { default: 'var(--toast-height)', ':is([data-ending-style])': 0 },
    marginTop: { default: spacing.md, ':is([data-ending-style])': 0 },
    overflow: 'hidden',
    outline: 'none',
    backgroundColor: colors.bgElevated,
    color: colors.textPrimary,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.lg,
    boxShadow: shadows.shadowLg,
    '--toast-slide': {
      default: '0px',
      ':is([data-starting-style], [data-ending-style])': '20px',
    },
    opacity: { default: 1, ':is([data-starting-style], [data-ending-style])': 0 },
    transform: 'translateX(calc(var(--toast-swipe-movement-x) + var(--toast-slide)))',
    transitionProperty: 'transform, opacity, height, margin',
    transitionDuration: motion.durationNormal,
    // The second click of a double click isn't to meet the one above, which glides down.
    transitionDelay: '0s, 0s, 0.3s, 0.3s',
    transitionTimingFunction: motion.easingOut,
  },
  content: {
    display: 'flex',
    alignItems: 'flex-start',
    gap: spacing.md,
    paddingBlock: spacing.md,
    paddingInlineStart: spacing.lg,
    paddingInlineEnd: spacing.md,
  },
  glyph: { marginTop: 2 },
  text: {
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    flexShrink: 1,
    gap: spacing.xs,
    minWidth: 0,
    paddingTop: 2,
    overflowWrap: 'anywhere',
  },
  title: { color: colors.textPrimary },
  description: { color: colors.textSecondary },
  actions: { display: 'flex', marginTop: spacing.xs },
  close: { marginTop: -2, marginInlineEnd: -4 },
})
