/** The files that are pasted or dropped. Spreadsheets put a picture of the copied cells beside them, which isn't meant. */
export const filesOf = (data: DataTransfer | null): File[] =>
  data?.getData('text/html').includes('<table') ? [] : [...(data?.files ?? [])]
