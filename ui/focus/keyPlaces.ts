/** Where Enter begins a new line. */
export const TEXT = 'textarea, [contenteditable=true]'
export const FIELD = `input, ${TEXT}`
export const DIALOG = '[role$=dialog]'

/** Controls that wait for an answer take no key, though they keep the browser from acting on it. */
export const BUSY = '[aria-disabled=true]'

/** The loading state of a list or page, a stop that its content takes over. */
export const LOADING = '[role=status][tabindex="0"]'

const isWithin = (place: string) => document.activeElement!.closest(place) !== null
/** Who writes somewhere by now isn't taken to what was asked for before. */
export const isWriting = () => isWithin(FIELD)
/** Nor does what arrives beside the page take the focus from who chooses something there. */
export const isOccupied = () => isWriting() || isWithin('[role=listbox], [role=menu]')

export const isText = (key: string) => key.length === 1

/** What events of the browser and of React have in common. */
export type KeyPress = Pick<
  KeyboardEvent,
  'key' | 'target' | 'ctrlKey' | 'metaKey' | 'altKey' | 'defaultPrevented' | 'preventDefault'
>
/** With Option one writes signs on a Mac, in many languages "@" too. */
const isSign = (key: string) => /^[^a-z\d ]$/i.test(key)
export const isPlain = ({ key, ctrlKey, metaKey, altKey }: KeyPress) => !ctrlKey && !metaKey && (!altKey || isSign(key))
/** Whether nobody has used a key yet. A busy control that still has the focus hasn't. */
export const isFree = (event: KeyPress) =>
  isPlain(event) &&
  (!event.defaultPrevented || (event.target === document.activeElement && document.activeElement!.matches(BUSY)))
