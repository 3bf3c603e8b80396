import { useState, type ReactNode } from 'react'
import { Button as BaseButton } from '@base-ui/react/button'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph, IconWeight } from '../icon.ts'
import { iconSizeStyles, typographyStyles, type IconSize, type Styled, type TypographyVariant } from '../scales.ts'
import { Spinner } from '../spinner/Spinner.tsx'
import { iconSizes } from '../tokens.stylex'
import { useDisabledReason } from '../tooltip/disabledReason.ts'
import { focusStyles, lookStyles, sizeStyles, squareStyles, variantStyles } from './look.ts'

export type ButtonVariant = keyof typeof variantStyles
export type ButtonSize = keyof typeof sizeStyles

export type ButtonProps = Styled<BaseButton.Props> & {
  variant?: ButtonVariant
  size?: ButtonSize
  /** Shows a spinner in place of the leading icon; the button keeps the focus but can't be pressed. */
  loading?: boolean
  Icon?: IconGlyph
  IconEnd?: IconGlyph
  iconWeight?: IconWeight
  /** By default a button is square when it has no children but an icon or a spinner. */
  iconOnly?: boolean
  fullWidth?: boolean
  /** `none` lines the label up with the text around the button. */
  inset?: 'default' | 'none'
  rounded?: boolean
  children?: ReactNode
}

export function Button({
  variant = 'primary',
  size = 'md',
  loading: loadingFromCaller,
  disabled = false,
  focusableWhenDisabled,
  Icon,
  IconEnd,
  iconWeight,
  iconOnly,
  fullWidth,
  inset = 'default',
  rounded,
  style,
  onFocus,
  onBlur,
  children,
  ...others
}: ButtonProps) {
  const [hasFocus, setFocus] = useState(false)
  const loading = loadingFromCaller ?? false
  const reason = useDisabledReason(disabled)
  const hasLabel = children !== undefined && children !== null && children !== false && children !== ''
  const square = iconOnly ?? (!hasLabel && Boolean(Icon || IconEnd || loading))
  const iconStyle = iconSizeStyles[ICON_SIZES[size]]
  const spinnerSize = iconSizes[ICON_SIZES[size]]
  return (
    <BaseButton
      disabled={disabled || loading}
      // Pressing it may be what disables it: the keyboard then goes on from here.
      focusableWhenDisabled={focusableWhenDisabled || Boolean(reason) || (disabled ? hasFocus : loading)}
      onFocus={(event) => {
        setFocus(true)
        onFocus?.(event)
      }}
      onBlur={(event) => {
        setFocus(false)
        onBlur?.(event)
      }}
      onClickCapture={(event) => {
        // What sends a request does so once for a double click, also when the answer is there in between.
        if (loadingFromCaller === undefined || event.detail < 2) return
        event.preventDefault()
        event.stopPropagation()
      }}
      data-loading={loading || undefined}
      {...reason}
      // What isn't a button by itself is a link that looks like one.
      {...(others.nativeButton === false && { role: 'link' })}
      {...others}
      {...stylex.props(
        typographyStyles[TYPE_VARIANTS[size]],
        lookStyles.base,
        sizeStyles[size],
        square && squareStyles[size],
        focusStyles[FOCUS_RINGS[variant] ?? 'plain'],
        variantStyles[variant],
        inset === 'none' && lookStyles.noInset,
        disabled || loading ? lookStyles.disabled : lookStyles.enabled,
        loading && lookStyles.loading,
        fullWidth && lookStyles.fullWidth,
        rounded && lookStyles.rounded,
        style,
      )}
    >
      {loading ? (
        <Spinner aria-hidden width={spinnerSize} height={spinnerSize} />
      ) : (
        Icon && (
          <Icon aria-hidden weight={iconWeight} {...stylex.props(iconStyle, variant === 'ai' && lookStyles.aiIcon)} />
        )
      )}
      {typeof children === 'string' || typeof children === 'number' ? (
        <span {...stylex.props(lookStyles.label)}>{children}</span>
      ) : (
        children
      )}
      {IconEnd && <IconEnd aria-hidden weight={iconWeight} {...stylex.props(iconStyle)} />}
    </BaseButton>
  )
}

const TYPE_VARIANTS: Record<ButtonSize, TypographyVariant> = { xs: 'label3', sm: 'label2', md: 'label2', lg: 'label1' }
const ICON_SIZES: Record<ButtonSize, IconSize> = { xs: 'sm', sm: 'sm', md: 'md', lg: 'lg' }
const FOCUS_RINGS: Partial<Record<ButtonVariant, keyof typeof focusStyles>> = {
  outline: 'raised',
  ai: 'ai',
  destructive: 'danger',
}
