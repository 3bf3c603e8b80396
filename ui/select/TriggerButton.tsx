/*
 * Renders an ordinary button with the look of a select's trigger, taken from the same
 * `triggerProps` and `triggerStyles`. Size, appearance and width go into the look, while the
 * remaining attributes, handlers and ref pass through to the element. It keeps no state, so what
 * it shows follows from its props alone.
 */
import type { ComponentPropsWithRef, ReactNode } from 'react'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import * as stylex from '@stylexjs/stylex'
import { CONTROL_ICON } from '../field/controlSize.ts'
import { iconSizeStyles, type Styled } from '../scales.ts'
import { truncateStyles } from '../text/truncate.ts'
import { triggerProps, triggerStyles, type TriggerLook } from './triggerLook.ts'

export type TriggerButtonProps = Omit<Styled<ComponentPropsWithRef<'button'>>, 'type'> &
  Partial<Pick<TriggerLook, 'size' | 'appearance' | 'fullWidth'>> & {
    'aria-label': string
    leading?: ReactNode
    /** Shown while there is no value. */
    placeholder?: ReactNode
    /** Shows the leading element alone. */
    icon?: boolean
  }

/** Looks like the button of a select that shows `children`, for an `OnDemand` that makes the select when it is pressed. */
export function TriggerButton({
  size = 'md',
  appearance = 'default',
  fullWidth = false,
  icon = false,
  leading,
  placeholder,
  style,
  children,
  ...button
}: TriggerButtonProps) {
  // With `icon` no text is drawn, so the label also goes into `data-hint`. Otherwise falsy
  // `children`, such as an empty string or 0, give way to `placeholder` in its paler colour. The
  // leading element is hidden from assistive technology only while children stand beside it.
  return (
    <button
      type="button"
      {...button}
      data-hint={icon ? button['aria-label'] : undefined}
      {...triggerProps({ size, appearance, fullWidth, icon, style })}
    >
      {leading && (
        <span aria-hidden={!icon && Boolean(children)} {...stylex.props(triggerStyles.leading)}>
          {leading}
        </span>
      )}
      {!icon && (
        <>
          <span {...stylex.props(truncateStyles.line, triggerStyles.value, !children && triggerStyles.placeholder)}>
            {children || placeholder}
          </span>
          <CaretDownIcon aria-hidden {...stylex.props(iconSizeStyles[CONTROL_ICON[size]], triggerStyles.glyph)} />
        </>
      )}
    </button>
  )
}
