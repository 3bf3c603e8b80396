import { useRef, type ReactElement, type ReactNode } from 'react'
import { Tooltip as BaseTooltip } from '@base-ui/react/tooltip'
import * as stylex from '@stylexjs/stylex'
import { TooltipContentContext } from './disabledReason.ts'
import { TooltipPopup, type TooltipPlacement } from './TooltipPopup.tsx'

/** Tooltips inside it share its delays. */
export const TooltipProvider = BaseTooltip.Provider

/** Escape closes it, and goes on to the dialog or panel around it: nobody asked for the hint of a focused button. */
export function TooltipRoot(props: BaseTooltip.Root.Props) {
  const actions = useRef<BaseTooltip.Root.Actions>(null)
  return (
    <BaseTooltip.Root
      actionsRef={actions}
      onOpenChange={(_, details) => {
        if (details.reason !== 'escape-key') return
        // Else the key would count as used.
        details.cancel()
        details.allowPropagation()
        actions.current?.close()
      }}
      {...props}
    />
  )
}

export type TooltipTriggerProps = Omit<BaseTooltip.Trigger.Props, 'render' | 'style' | 'className'> & {
  /** The control that the tooltip belongs to. */
  render: ReactElement
}

export function TooltipTrigger(props: TooltipTriggerProps) {
  return <BaseTooltip.Trigger {...props} />
}

export type TooltipProps = TooltipPlacement & {
  content: ReactNode
  children: ReactNode
  tooltipProps?: Omit<BaseTooltip.Root.Props, 'children'>
  /** Lets the children take the whole width, for a label that is cut. */
  fullWidth?: boolean
}

/** A tooltip around any content. A control of its own name belongs in `TooltipTrigger` instead. */
export function Tooltip({ content, children, tooltipProps, fullWidth = false, ...placement }: TooltipProps) {
  return (
    <TooltipRoot {...tooltipProps}>
      <TooltipTrigger render={<span {...stylex.props(fullWidth ? styles.fullWidth : styles.inline)} />}>
        <TooltipContentContext value={content}>{children}</TooltipContentContext>
      </TooltipTrigger>
      <TooltipPopup {...placement}>{content}</TooltipPopup>
    </TooltipRoot>
  )
}

const styles = stylex.create({
  inline: { display: 'inline-block' },
  fullWidth: { display: 'block', width: '100%', minWidth: 0 },
})
