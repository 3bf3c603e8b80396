import { createContext } from 'react'
import type { PopupEndProps } from '../popover/PopupEnd.tsx'

/** Draws more of a long list. Empty when all of it is drawn. */
export const ComboboxRowsContext = createContext<PopupEndProps | undefined>(undefined)
