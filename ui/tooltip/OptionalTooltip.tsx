import { Tooltip, type TooltipProps } from './Tooltip.tsx'

/** A tooltip where there is something to say, else the children alone. */
export function OptionalTooltip(props: TooltipProps) {
  return props.content ? <Tooltip {...props} /> : props.children
}
