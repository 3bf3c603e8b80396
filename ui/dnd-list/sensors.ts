import { configure } from '@dnd-kit/abstract'
import { KeyboardSensor, PointerActivationConstraints, PointerSensor, type Draggable } from '@dnd-kit/dom'
import { KeyboardSteps } from './KeyboardSteps.ts'

const { Delay, Distance } = PointerActivationConstraints

/** `immediate` starts when the mouse moves, `longPress` when it has been held; touch always waits, to leave scrolling alone. */
export type DragActivation = 'immediate' | 'longPress'

const MOUSE_DISTANCE = 4
const PRESS = { value: 250, tolerance: 5 }

const CONTROLS = 'input, select, textarea, button'
const ENABLED_CONTROL = `:is(${CONTROLS}):not(:disabled), [contenteditable]:not([contenteditable="false"])`

/** A press on a control inside an item is meant for the control. */
function isMeantForControl({ target }: PointerEvent, { element, handle }: Draggable): boolean {
  const control = target instanceof Element ? target.closest(ENABLED_CONTROL) : null
  return control !== null && control !== element && control !== handle
}

/** Until the mouse lets go, no key opens anything over what it drags. */
class PointerDrag extends PointerSensor {
  constructor(...args: ConstructorParameters<typeof PointerSensor>) {
    super(...args)
    const listener = (event: KeyboardEvent) => this.keepKey(event)
    this.listeners.bind(document, { type: 'keydown', listener, options: { capture: true } })
  }

  private keepKey(event: KeyboardEvent): void {
    const { status, activatorEvent } = this.manager.dragOperation
    if (status.idle || activatorEvent instanceof KeyboardEvent) return
    event.preventDefault()
    event.stopPropagation()
    this.handleKeyDown(event)
  }
}

const pointer = (activation: DragActivation) =>
  configure(PointerDrag, {
    preventActivation: isMeantForControl,
    activationConstraints: ({ pointerType }) =>
      pointerType === 'touch' || activation === 'longPress'
        ? [new Delay(PRESS)]
        : [new Distance({ value: MOUSE_DISTANCE })],
  })

const keyboard = configure(KeyboardSteps, {
  // Enter follows an item that is a link.
  keyboardCodes: { ...KeyboardSensor.defaults.keyboardCodes, start: ['Space'] },
})

export const SENSORS = {
  immediate: [pointer('immediate'), keyboard],
  longPress: [pointer('longPress'), keyboard],
}
