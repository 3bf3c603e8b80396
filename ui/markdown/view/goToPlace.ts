import type { MouseEvent } from 'react'

/** As headings are named in links to them. */
const nameOf = ({ textContent }: Element) =>
  textContent
    .toLowerCase()
    .replaceAll(/[^\p{L}\p{N}\s_-]/gu, '')
    .trim()
    .replaceAll(/\s/g, '-')

function readName(written: string): string {
  try {
    return decodeURIComponent(written)
  } catch {
    return written
  }
}

/** Footnotes and links to headings lead to a place in the same text: a page may show several with the same names. */
export function goToPlace(event: MouseEvent<HTMLElement>): void {
  const href = (event.target as Element).closest('a[href]')?.getAttribute('href')
  if (!href?.startsWith('#')) return
  event.preventDefault()
  const name = readName(href.slice(1))
  const place = [...event.currentTarget.querySelectorAll('[id], h1, h2, h3, h4, h5, h6')].find(
    (element) => element.id === name || (!element.id && nameOf(element) === name.toLowerCase()),
  )
  place?.scrollIntoView({ block: 'center' })
  if (place instanceof HTMLElement) place.focus({ preventScroll: true })
}
