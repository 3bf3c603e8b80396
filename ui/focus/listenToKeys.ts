/** They do nothing by themselves. */
const SILENT = ['Shift', 'Control', 'Alt', 'AltGraph', 'Meta', 'CapsLock', 'Dead']
/** The code of a key that an input method has taken, also of the first one, before its composition begins. */
const COMPOSING = 229

/** Tells of each key that the user presses, before anybody else in the window hears it. */
export function listenToKeys(handle: (key: string, event: KeyboardEvent) => void, signal: AbortSignal): void {
  const hear = (key: string, event: KeyboardEvent) => {
    // An input method has its own way with the keys that it takes.
    const isTaken = event.isComposing || event.keyCode === COMPOSING
    if (event.isTrusted && !isTaken && !SILENT.includes(key)) handle(key, event)
  }
  // A typing tool for Vietnamese puts in letters that have no key: only the second event tells which.
  let isUnnamed = false
  const handleDown = (event: KeyboardEvent) => {
    isUnnamed = event.key === 'Unidentified'
    if (!isUnnamed) hear(event.key, event)
  }
  const handlePress = (event: KeyboardEvent) => isUnnamed && hear(String.fromCharCode(event.charCode), event)
  window.addEventListener('keydown', handleDown, { signal, capture: true })
  window.addEventListener('keypress', handlePress, { signal, capture: true })
}
