type Listener = (text: string) => void

let listener: Listener | undefined

/** Lets a screen reader tell of a change that happens away from the focus, once it has nothing else to say. */
export const announce = (text: string): void => listener?.(text)

export function hearAnnouncements(next: Listener): () => void {
  listener = next
  return () => {
    if (listener === next) listener = undefined
  }
}
