import { configure } from '@dnd-kit/abstract'
import { KeyboardSensor, PointerActivationConstraints, PointerSensor, type Draggable } from '@dnd-kit/dom'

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

/** With a mouse people press and move at once: the item follows wherever that has come to by the time. */
class Hold extends Delay {
  #first: PointerEvent | undefined
  #last: PointerEvent | undefined

  override onEvent(event: PointerEvent): void {
    this.#first ??= event
    if (event.type !== 'pointermove') return super.onEvent(event)
    this.#last = event
    const isPress = Math.hypot(event.x - this.#first.x, event.y - this.#first.y) <= PRESS.tolerance
    // Else who lets go too early would open the item.
    if (!isPress) document.body.setPointerCapture(event.pointerId)
  }

  override activate(event: PointerEvent): void {
    super.activate(event)
    if (this.#last) document.dispatchEvent(new PointerEvent('pointermove', this.#last))
  }
}

const pointer = (activation: DragActivation) =>
  configure(PointerSensor, {
    preventActivation: isMeantForControl,
    activationConstraints: ({ pointerType }) => {
      if (pointerType === 'touch') return [new Delay(PRESS)]
      return [activation === 'longPress' ? new Hold(PRESS) : new Distance({ value: MOUSE_DISTANCE })]
    },
  })

/** Only picks items up: see `MoveKeys`. */
const keyboard = configure(KeyboardSensor, {
  // Enter follows an item that is a link.
  keyboardCodes: { ...KeyboardSensor.defaults.keyboardCodes, start: ['Space'] },
})

export const SENSORS = {
  immediate: [pointer('immediate'), keyboard],
  longPress: [pointer('longPress'), keyboard],
}
