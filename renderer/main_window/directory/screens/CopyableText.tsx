/*
 * Shows a value, cut short where room is lacking, beside a button that copies it. The button is
 * hidden by opacity alone, so it keeps its place in the layout and can still take focus.
 */
import { useLingui } from '@lingui/react/macro'
import { CheckIcon } from '@phosphor-icons/react/Check'
import { CopyIcon } from '@phosphor-icons/react/Copy'
import * as stylex from '@stylexjs/stylex'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { useCopy } from '~/ui/clipboard/useCopy.ts'
import { Text, type TextProps } from '~/ui/text/Text.tsx'
import { motion, spacing } from '~/ui/tokens.stylex'

export interface CopyableTextProps extends Pick<TextProps, 'variant' | 'color'> {
  value: string | null
}

/** A text in a table, with a button to copy it that shows when it is needed. */
export function CopyableText({ value, variant = 'body2', color = 'textSecondary' }: CopyableTextProps) {
  const { t } = useLingui()
  const { copy, copied } = useCopy()
  // Null and an empty text both draw nothing. The check stands after the hooks, which have to run
  // on every render.
  if (!value) return null
  return (
    <div {...stylex.props(styles.cell)}>
      <Text variant={variant} color={color} truncate title={value}>
        {value}
      </Text>
      <IconButton
        data-tab-stop
        size="xs"
        Icon={copied ? CheckIcon : CopyIcon}
        label={t`Copy`}
        tooltip={copied ? t`Copied` : t`Copy`}
        onClick={() => void copy(value)}
        style={styles.button}
      />
    </div>
  )
}

/**
 * The cell sets `--copy-opacity` and the button inherits it, which is how hovering over the cell
 * shows its child.
 */
const styles = stylex.create({
  cell: {
    '--copy-opacity': { default: 0, ':hover': 1, ':focus-within': 1 },
    display: 'flex',
    alignItems: 'center',
    gap: spacing.xs,
    width: '100%',
    minWidth: 0,
  },
  button: {
    flexShrink: 0,
    opacity: 'var(--copy-opacity)',
    transitionProperty: 'opacity',
    transitionDuration: motion.durationFast,
  },
})
