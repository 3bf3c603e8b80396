import { createContext, use, type Ref } from 'react'

/** A row puts `ref` and its index, as `data-index`, on its element, so that the list knows its place and height. */
type RowInLongList = { ref: Ref<HTMLElement>; index: number }
export const RowContext = createContext<RowInLongList | undefined>(undefined)

/** Nothing for rows of lists that draw all of theirs. */
export const useRowInLongList = () => use(RowContext)
