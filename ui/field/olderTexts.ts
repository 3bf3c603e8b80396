import { createContext } from 'react'

/**
 * True while the texts inside may be older than what is stored: they can be read, but not edited yet, or what a colleague
 * has written since would be compared with them.
 */
export const OlderTextsContext = createContext(false)
