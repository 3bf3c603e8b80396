export interface SnippetRun {
  text: string
  marked: boolean
}

/** A snippet whose found words stand between `<mark>` and `</mark>`. Whatever else looks like markup is text. */
export function splitHighlightSnippet(snippet: string): SnippetRun[] {
  let marked = false
  return snippet.split(/(<\/?mark>)/).flatMap((part, index) => {
    // Every other part is a tag.
    if (index % 2 === 1) marked = part === '<mark>'
    return index % 2 === 1 || part === '' ? [] : [{ text: part, marked }]
  })
}
