/**
 * The browser is about to copy what is selected, and a link within the app with an address that exists nowhere else:
 * meanwhile it has that of the web app.
 */
export function copyAppLinks(): void {
  const links = [...document.querySelectorAll<HTMLAnchorElement>('a[href^="/"]:not(.ProseMirror *)')]
  const paths = links.map((link) => link.getAttribute('href')!)
  for (const [index, link] of links.entries())
    link.href = new URL(paths[index]!, import.meta.env.WORKSPACE_APP_URL).href
  setTimeout(() => links.forEach((link, index) => link.setAttribute('href', paths[index]!)))
}
