import path from 'node:path'
import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'
import { buildFolder } from './buildFolder.ts'
import { messageCatalogues, messageMacros } from './messages.ts'
import { packedScripts } from './packedScripts.ts'
import { settingDefines } from './settings.ts'
import { styles } from '../vite.config.ts'

const root = path.resolve(import.meta.dirname, '..')

/** The page of all components, for those who build screens. It is no part of the client. */
export default defineConfig({
  root: path.join(root, 'ui/kit'),
  cacheDir: path.join(buildFolder, '.vite-kit'),
  resolve: { alias: { '~': root } },
  define: settingDefines,
  plugins: [messageMacros(), messageCatalogues(), packedScripts(), styles(), react()],
  // Found before the start, not one by one while the page loads.
  optimizeDeps: { entries: ['index.html', '../**/*.kit.tsx'] },
  build: { outDir: path.join(buildFolder, 'kit'), emptyOutDir: true, target: 'chrome140', assetsInlineLimit: 0 },
})
