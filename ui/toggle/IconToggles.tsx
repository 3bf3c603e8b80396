import type { IconGlyph } from '../icon.ts'
import { TooltipRoot, TooltipTrigger } from '../tooltip/Tooltip.tsx'
import { TooltipPopup } from '../tooltip/TooltipPopup.tsx'
import { Toggle, ToggleGroup, type ToggleGroupProps } from './Toggle.tsx'

export type IconTogglesProps<Value extends string> = Omit<
  ToggleGroupProps,
  'value' | 'onValueChange' | 'multiple' | 'children'
> & {
  value: Value
  onValueChange: (value: Value) => void
  options: readonly { value: Value; label: string; Icon: IconGlyph }[]
}

/** One choice among icons that say in their tooltips what they stand for, such as the views of a page. */
export function IconToggles<Value extends string>({
  value,
  onValueChange,
  options,
  ...group
}: IconTogglesProps<Value>) {
  return (
    <ToggleGroup
      {...group}
      value={[value]}
      // Pressing the chosen one again would leave nothing.
      onValueChange={([next]) => next !== undefined && onValueChange(next as Value)}
    >
      {options.map(({ value: option, label, Icon }) => (
        <TooltipRoot key={option}>
          <TooltipTrigger render={<Toggle size="sm" value={option} aria-label={label} Icon={Icon} />} />
          <TooltipPopup>{label}</TooltipPopup>
        </TooltipRoot>
      ))}
    </ToggleGroup>
  )
}
