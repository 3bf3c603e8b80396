/** Where Enter begins a new line. */
export const TEXT = 'textarea, [contenteditable=true]'
export const FIELD = `input, ${TEXT}`
export const DIALOG = '[role$=dialog]'
/** What has the focus while nothing else is there to have it. */
export const EMPTY_PLACE = `body, main, ${DIALOG}, [role=status]`

export const isText = (key: string | undefined) => key?.length === 1
export const isChoice = (key: string) => key === 'Enter' || isText(key)
export const isPlain = (event: KeyboardEvent) => !event.ctrlKey && !event.metaKey && !event.altKey
