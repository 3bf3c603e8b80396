/*
 * Serves the current release as a JSON feed for macOS and as a single text line for Windows.
 * `releaseOf` runs on each request, so a changed release shows up without building the routes
 * again.
 */
import { Hono } from 'hono'

export interface Release {
  version: string
  notes: string
  published_at: string
  /** The checksum of the Windows package. */
  sha1: string
  size: number
}

/** The release feeds that the desktop runtime's update service reads. */
export const updateRoutes = (releaseOf: () => Release) =>
  new Hono()
    .get('/desktop/darwin/universal/RELEASES.json', (c) => {
      const { version, notes, published_at } = releaseOf()
      // Resolved against the request's own URL, so the zip is expected beside RELEASES.json, on
      // whichever host was asked.
      const url = new URL(`./Tavrin-${version}-darwin-universal.zip`, c.req.url).href
      return c.json({
        currentRelease: version,
        releases: [{ version, updateTo: { version, name: version, notes, pub_date: published_at, url } }],
      })
    })
    .get('/desktop/win32/:arch/RELEASES', (c) => {
      const { version, sha1, size } = releaseOf()
      return c.text(`${sha1} Tavrin-${version}-full.nupkg ${size}\n`)
    })
