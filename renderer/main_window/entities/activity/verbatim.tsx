import type { ReactElement } from 'react'

/** A user's words in a sentence. As a plain text, what looks like a tag in them would be taken for one. */
export const verbatim = (text: string): ReactElement => <>{text}</>
