import { readFile } from 'node:fs/promises'
import type { Plugin } from 'vite'

/** Vite adds a map to each script that has none, which takes seconds for the largest. Packed ones are read by nobody. */
export const packedScripts = (): Plugin => ({
  name: 'tavrin:packed-scripts',
  apply: 'serve',
  load: {
    filter: { id: /\.min\.js(?:\?v=|$)/ },
    handler: async (id) => ({ code: await readFile(id.replace(/\?.*/, ''), 'utf8'), map: { mappings: '' } }),
  },
})
