import { cdp } from 'vitest/browser'

export type Point = { x: number; y: number }

/** The mouse itself, as the browser sees it: the page stands in a frame of the test runner's. */
export async function mouse(type: 'mousePressed' | 'mouseMoved' | 'mouseReleased', { x, y }: Point): Promise<void> {
  const frame = window.frameElement!.getBoundingClientRect()
  const scale = frame.width / window.innerWidth
  await cdp().send('Input.dispatchMouseEvent', {
    type,
    x: frame.left + x * scale,
    y: frame.top + y * scale,
    button: 'left',
    buttons: type === 'mouseReleased' ? 0 : 1,
    clickCount: 1,
  })
}

/** A point of an element; 0 and 1 are its edges. */
export function at(element: Element, down = 0.5, across = 0.5): Point {
  const { left, top, width, height } = element.getBoundingClientRect()
  return { x: left + width * across, y: top + height * down }
}
