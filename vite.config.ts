/*
 * Configures three builds of one program: the pages in `client`, the Node side in `host` and the
 * scripts in `preload`, each with entries and an output folder set under `environments`. Two
 * environment variables, read once on loading, steer it: one swaps `electron` for a local module
 * and adds entries for it, the other leaves the pages out of the build. `styles` is exported so
 * that a test setup can use the same style plugins with other options. Those plugins are wrapped
 * in a cache that reaches their gathered rules through `styleRules`. The order of the builds
 * matters, as `host` and `preload` share a folder.
 */
import path from 'node:path'
import stylex from '@stylexjs/unplugin'
import react from '@vitejs/plugin-react'
import { defineConfig, type Plugin } from 'vite'
import { buildFolder } from './tools/buildFolder.ts'
import { messageCatalogues, messageMacros } from './tools/messages.ts'
import { packedScripts } from './tools/packedScripts.ts'
import { pageChunks } from './tools/pageChunks.ts'
import { describeSettings, settingDefines } from './tools/settings.ts'
import { cacheTransforms } from './tools/transformCache.ts'

declare global {
  // It has to be `var`: a global `let` or `const` would not be typed as a property of
  // `globalThis`.
  var __stylex_unplugin_store: { rulesById: Map<string, unknown>; version: number } | undefined
}

const root = import.meta.dirname
const at = (...parts: string[]) => path.join(root, ...parts)

/** Releases are built for Electron; tests, and `npm start` where it is missing, for our stand-in on an installed Chromium. */
const forElectron = process.env.TAVRIN_DESKTOP !== 'stand-in'
/** Built for a development server that serves the pages. Tests and releases have them built. */
const servesPages = process.env.TAVRIN_SERVED_PAGES === 'true'

/** Puts the stand-in where the host imports `electron`. */
const runtime: Plugin = {
  name: 'tavrin:runtime',
  enforce: 'pre',
  // The preload build needs no replacement, as it lists `electron` as external and keeps the
  // import.
  applyToEnvironment: ({ name }) => name === 'host',
  resolveId: { filter: { id: /^electron$/ }, handler: () => at('runtime/electron.ts') },
}

/** Where the plugin gathers the rules of all files. */
const styleRules = {
  // Gives undefined both for a file without rules and while there is no store yet.
  get: (file: string) => globalThis.__stylex_unplugin_store?.rulesById.get(file),
  // Unlike `get`, this needs the store to exist and throws without it.
  set(file: string, rules: unknown): void {
    globalThis.__stylex_unplugin_store!.rulesById.set(file, rules)
    // Replacing the rules of a known file leaves the map's size as it was, so the count is what
    // shows the change.
    globalThis.__stylex_unplugin_store!.version += 1
  },
}

/** Under test the styles are injected at run time, and the plugin's dev server hook would keep the run alive. */
export const styles = ({ test = false } = {}): Plugin[] =>
  [
    stylex.vite({
      useCSSLayers: { before: ['reset'] },
      runtimeInjection: test,
      styleResolution: 'application-order',
      aliases: { '~/*': [at('*')] },
      unstable_moduleResolution: { type: 'commonJS', rootDir: root },
      lightningcssOptions: { targets: { chrome: 140 << 16 }, errorRecovery: true },
    }),
  ]
    .flat()
    .map((plugin) => ({
      ...cacheTransforms(plugin as Plugin, { notes: styleRules, setup: test ? 'test' : 'pages' }),
      ...(test && { configureServer: undefined }),
      // Outside tests the host and preload builds go without the style plugins.
      applyToEnvironment: (environment) => test || environment.name === 'client',
    }))

export default defineConfig({
  root: at('renderer/main_window'),
  cacheDir: path.join(buildFolder, '.vite'),
  resolve: { alias: { '~': root } },
  define: { ...settingDefines, 'import.meta.env.SERVED_PAGES': String(servesPages) },
  plugins: [
    cacheTransforms(messageMacros()),
    messageCatalogues(),
    packedScripts(),
    styles(),
    react(),
    pageChunks(),
    ...(forElectron ? [] : [runtime]),
  ],
  build: { emptyOutDir: true, target: 'chrome140', assetsInlineLimit: 0, cssCodeSplit: false, sourcemap: false },
  environments: {
    client: {
      build: {
        outDir: path.join(buildFolder, 'renderer/main_window'),
        rolldownOptions: {
          input: { index: at('renderer/main_window/index.html'), overlay: at('renderer/main_window/overlay.html') },
        },
      },
    },
    host: {
      consumer: 'server',
      resolve: { noExternal: true, conditions: ['node', 'import', 'default'] },
      define: { 'process.env.NODE_ENV': '"production"' },
      build: {
        outDir: path.join(buildFolder, 'host'),
        target: 'node20',
        rolldownOptions: {
          input: {
            main: at('host/main.ts'),
            ...(!forElectron && { start: at('runtime/start.ts') }),
          },
          platform: 'node',
          // Scripts that choose a proxy are run by the runtime.
          external: ['pac-proxy-agent', ...(forElectron ? ['electron'] : [])],
          output: { entryFileNames: '[name].js', chunkFileNames: '[name]-[hash].js', format: 'esm' },
        },
      },
    },
    preload: {
      consumer: 'server',
      resolve: { noExternal: true },
      build: {
        outDir: path.join(buildFolder, 'host'),
        emptyOutDir: false,
        target: 'chrome140',
        rolldownOptions: {
          input: {
            bridge: at('bridge/preload.ts'),
            capture: at('packages/meeting-record/capture/page.ts'),
            ...(!forElectron && { 'electron-page': at('runtime/page.ts') }),
          },
          external: [/^electron$/],
          output: { entryFileNames: '[name].cjs', format: 'cjs' },
        },
      },
    },
  },
  builder: {
    async buildApp(builder) {
      const { host, preload, client } = builder.environments
      // Must end before the preload build starts: it empties the folder both write to, and would
      // delete `bridge.cjs` and `capture.cjs` if they were there first.
      await builder.build(host!)
      // These two can run side by side, since the pages have a folder of their own and preload
      // empties nothing.
      await Promise.all([preload!, ...(servesPages ? [] : [client!])].map((part) => builder.build(part)))
      // Reached only when every build has succeeded, as a failed one rejects the await above.
      console.log(describeSettings())
    },
  },
})
