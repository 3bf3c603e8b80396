/** Where Enter begins a new line. */
export const TEXT = 'textarea, [contenteditable=true]'
export const FIELD = `input, ${TEXT}`
export const DIALOG = '[role$=dialog]'
/** What has the focus while nothing else is there to have it. */
export const EMPTY_PLACE = `body, main, ${DIALOG}, [role=status]`

/** Controls that wait for an answer take no key, though they keep the browser from acting on it. */
export const BUSY = '[aria-disabled=true]'
/** Whether a key has been used already. One on a busy control hasn't, as long as the focus is still there. */
export const isUsed = ({ defaultPrevented, target }: Pick<KeyboardEvent, 'defaultPrevented' | 'target'>) =>
  defaultPrevented && !(target === document.activeElement && document.activeElement!.matches(BUSY))

const isWithin = (place: string) => document.activeElement!.closest(place) !== null
/** Who writes somewhere by now isn't taken to what was asked for before. */
export const isWriting = () => isWithin(FIELD)
/** Nor does what arrives beside the page take the focus from who chooses something there. */
export const isOccupied = () => isWriting() || isWithin('[role=listbox], [role=menu]')

export const isText = (key: string | undefined) => key?.length === 1
export const isChoice = (key: string) => key === 'Enter' || isText(key)
export const isPlain = (event: KeyboardEvent) => !event.ctrlKey && !event.metaKey && !event.altKey
