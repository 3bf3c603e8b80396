import { createContext, use } from 'react'

/** True in a form that is being sent. */
export const SendingContext = createContext(false)

/** Meanwhile its fields keep the focus and what they hold: a change would neither be sent nor stay. */
export const useReadOnly = (readOnly = false) => use(SendingContext) || readOnly
