interface Read {
  isPending: boolean
  isPlaceholderData: boolean
}

/** Whether a list is what a search's text stands for, and not still that for the one before. `q` is what was asked for. */
export const isFoundFor = (text: string, q: string, { isPending, isPlaceholderData }: Read): boolean =>
  text.trim() === q && !isPending && !isPlaceholderData
