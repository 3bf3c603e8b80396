import path from 'node:path'
import react from '@vitejs/plugin-react'
import { playwright } from '@vitest/browser-playwright'
import { defineConfig } from 'vitest/config'
import { BaseSequencer, parseCLI, type TestSpecification } from 'vitest/node'
import { findBrowser } from './runtime/findBrowser.ts'
import { messageCatalogues, messageMacros } from './tools/messages.ts'
import { packedScripts } from './tools/packedScripts.ts'
import { settingDefines, settings } from './tools/settings.ts'
import { findPagePackages } from './tools/start/pagePackages.ts'
import { cacheTransforms } from './tools/transformCache.ts'
import { styles } from './vite.config.ts'

const root = import.meta.dirname
/** Without tabs and windows of its own, which no page test sees, the browser does a fifth less work. */
const executablePath = findBrowser('chromium-headless-shell')
const args = [
  // Optimising code takes more time than it saves before the tests are over.
  '--js-flags=--no-turbofan --no-maglev',
  // Frames have processes of their own, as in a whole browser.
  '--site-per-process',
]

const shared = {
  resolve: { alias: { '~': root, electron: path.join(root, 'runtime/electron.ts') } },
  define: settingDefines,
  plugins: [cacheTransforms(messageMacros()), messageCatalogues()],
}

const isRun = process.argv.includes('run')
/** Whoever works on a few tests wants to see soon that they fail. */
const isWatched = !process.env.CI && (!isRun || parseCLI(['vitest', ...process.argv.slice(2)]).filter.length > 0)
/** A busy machine may take its time: what is waited for comes in the end, or the test fails. In ms. */
const waitFor = isWatched ? 10_000 : 45_000
const patience = { testTimeout: 120_000, hookTimeout: 60_000, expect: { poll: { timeout: waitFor } } }
/** Real windows, sockets and clocks now and then miss a beat; a fault fails twice. `npm test` names who needed it. */
const retry = isWatched ? 0 : 1

/** A first run begins with the largest files. One of the smallest goes through all screens, and would be the last to end. */
class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const isLong = ({ moduleId }: TestSpecification) => Number(moduleId.endsWith('/screenReaders.test.tsx'))
    return (await super.sort(files)).toSorted((a, b) => isLong(b) - isLong(a))
  }
}

export default defineConfig({
  test: {
    sequence: { sequencer: LongestFirst },
    // What the client logs helps to read a failure, and only that.
    silent: 'passed-only',
    projects: [
      {
        ...shared,
        test: {
          name: 'node',
          ...patience,
          retry,
          include: ['**/*.test.ts'],
          exclude: ['node_modules', 'dist', 'e2e'],
          environment: 'node',
        },
      },
      {
        ...shared,
        plugins: [...shared.plugins, packedScripts(), styles({ test: true }), react()],
        // All at once, and before the first test: what is found later would load the tests anew.
        optimizeDeps: {
          include: [...findPagePackages(), '@stylexjs/stylex/lib/stylex-inject', 'katex', 'axe-core'],
          noDiscovery: true,
        },
        test: {
          name: 'browser',
          ...patience,
          retry,
          include: ['**/*.test.tsx'],
          exclude: ['node_modules', 'dist'],
          setupFiles: 'tools/emptyPage.ts',
          isolate: false,
          // In a browser the defines of `import.meta.env` don't arrive.
          env: settings,
          browser: {
            enabled: true,
            connectTimeout: 180_000,
            headless: true,
            viewport: { width: 1280, height: 800 },
            screenshotFailures: false,
            provider: playwright({ launchOptions: { executablePath, args }, actionTimeout: waitFor }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
      {
        ...shared,
        test: {
          name: 'e2e',
          retry,
          include: ['e2e/**/*.test.ts'],
          globalSetup: 'e2e/harness/build.ts',
          testTimeout: 60_000,
          hookTimeout: 60_000,
          expect: { poll: { timeout: 15_000 } },
          maxWorkers: 3,
          // After the others: whole clients are slow enough on a machine of their own.
          sequence: { groupOrder: 1 },
        },
      },
    ],
  },
})
