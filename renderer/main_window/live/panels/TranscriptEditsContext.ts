import { createContext } from 'react'

/** Whether the live transcript has changes that would be lost with its panel. */
export const TranscriptEditsContext = createContext<[boolean, (hasEdits: boolean) => void]>([false, () => undefined])
