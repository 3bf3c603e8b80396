/** Programs put a picture of copied cells or words beside them, which isn't meant. */
const hasWords = (html: string) =>
  new DOMParser().parseFromString(html, 'text/html').body.textContent.trim() !== '' || html.includes('<table')

/** The files that are pasted or dropped. */
export const filesOf = (data: DataTransfer | null): File[] =>
  hasWords(data?.getData('text/html') ?? '') ? [] : [...(data?.files ?? [])]
