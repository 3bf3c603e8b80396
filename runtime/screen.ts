import { EventEmitter } from 'node:events'
import type Electron from 'electron'

/** Set when the browser has started, which knows a visible screen; until then the size of the headless one. */
export const screenSize = { width: 1600, height: 1000 }

const rectangle = (): Electron.Rectangle => ({ x: 0, y: 0, ...screenSize })

const display = () =>
  ({
    id: 1,
    scaleFactor: 1,
    bounds: rectangle(),
    workArea: rectangle(),
    size: { ...screenSize },
    workAreaSize: { ...screenSize },
  }) as Electron.Display

const methods = {
  getPrimaryDisplay: display,
  getAllDisplays: () => [display()],
  getDisplayNearestPoint: (_point: Electron.Point) => display(),
  getDisplayMatching: (_rectangle: Electron.Rectangle) => display(),
  /** Nobody can say where the mouse is outside the windows; on one display it makes no difference. */
  getCursorScreenPoint: (): Electron.Point => ({ x: 0, y: 0 }),
} satisfies Partial<Electron.Screen>

export const screen = Object.assign(new EventEmitter(), methods)
