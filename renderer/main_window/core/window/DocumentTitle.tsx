import { useEffect } from 'react'

/** Names the window after its page. The name stays until the next page gives its own. */
export function DocumentTitle({ title }: { title: string | null | undefined }) {
  useEffect(() => {
    if (title) document.title = `${title} | Tavrin`
  }, [title])
  return null
}
