import { EventEmitter } from 'node:events'
import type Electron from 'electron'

/** The size of the screen without a display; a visible one is taken to be as large. */
export const screenSize = { width: 1600, height: 1000 }

const rectangle = (): Electron.Rectangle => ({ x: 0, y: 0, ...screenSize })

const display = () =>
  ({
    id: 1,
    scaleFactor: 1,
    bounds: rectangle(),
    workArea: rectangle(),
    size: { ...screenSize },
  }) as Electron.Display

const methods = {
  getDisplayNearestPoint: (_point: Electron.Point) => display(),
  /** Nobody can say where the mouse is outside the windows; on one display it makes no difference. */
  getCursorScreenPoint: (): Electron.Point => ({ x: 0, y: 0 }),
} satisfies Partial<Electron.Screen>

export const screen = Object.assign(new EventEmitter(), methods)
