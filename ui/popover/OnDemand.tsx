import { useState, type KeyboardEvent, type ReactElement, type ReactNode } from 'react'
import { useRender } from '@base-ui/react/use-render'

export interface OnDemandProps {
  /** Looks like the control's own button. */
  button: ReactElement
  /** What the control opens. */
  popup: 'listbox' | 'dialog'
  /** The control. It has to open by itself: give it `defaultOpen`. */
  children: ReactNode
}

/** Keeps a control in each row of a long list a mere button until it is first pressed. */
export function OnDemand({ children, ...idle }: OnDemandProps) {
  const [isWanted, setWanted] = useState(false)
  return isWanted ? children : <IdleButton {...idle} onOpen={() => setWanted(true)} />
}

function IdleButton({ button, popup, onOpen }: Omit<OnDemandProps, 'children'> & { onOpen: () => void }) {
  const isList = popup === 'listbox'
  return useRender({
    render: button,
    props: {
      role: isList ? 'combobox' : undefined,
      'aria-haspopup': popup,
      'aria-expanded': false,
      onClick: onOpen,
      onKeyDown: (event: KeyboardEvent) => {
        if (!isList || !['ArrowDown', 'ArrowUp'].includes(event.key)) return
        event.preventDefault()
        onOpen()
      },
    },
  })
}
