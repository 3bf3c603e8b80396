import { CaretRightIcon } from '@phosphor-icons/react/CaretRight'
import { CheckCircleIcon } from '@phosphor-icons/react/CheckCircle'
import * as stylex from '@stylexjs/stylex'
import { iconSizeStyles, textColorStyles } from '~/ui/scales.ts'

/** On the file that "Add file" would add. */
export const SelectedMark = () => (
  <CheckCircleIcon aria-hidden weight="fill" {...stylex.props(iconSizeStyles.md, textColorStyles.brand)} />
)

/** On what opens to show more. */
export const OpenMark = () => (
  <CaretRightIcon aria-hidden {...stylex.props(iconSizeStyles.sm, textColorStyles.textTertiary)} />
)
