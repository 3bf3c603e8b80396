import { readFile } from 'node:fs/promises'
import path from 'node:path'
import type { Plugin } from 'vite'

const kit = path.resolve(import.meta.dirname, '../../ui/kit')

/** What the development server shows beside the client's own pages. */
export const lookPages: Plugin = {
  name: 'tavrin:look-pages',
  configureServer(server) {
    let started = false
    server.middlewares.use(async (request, response, next) => {
      const url = request.url ?? ''
      const isStart = !started && url === '/index.html'
      if (!isStart && !url.startsWith('/kit.html')) return next()
      started = true
      response.setHeader('Content-Type', 'text/html')
      // The window opens before it is told what to show, and need not load the home page for that.
      if (isStart) return response.end('<!doctype html><title>Tavrin</title>')
      const source = await readFile(path.join(kit, 'index.html'), 'utf8')
      response.end(await server.transformIndexHtml(url, source.replace('./index.tsx', `/@fs${kit}/index.tsx`)))
    })
  },
}
