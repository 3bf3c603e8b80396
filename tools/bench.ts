/*
 * Sets up Vitest for the benchmarks, which run one file after another so that they don't compete
 * for the machine while they measure.
 */
import path from 'node:path'
import { defineConfig } from 'vitest/config'
import { FIGURE_MARK } from '../e2e/bench/mark.ts'
import { settingDefines } from './settings.ts'

const root = path.resolve(import.meta.dirname, '..')

/** `npm run bench`: what the client costs, each figure with its limit. */
export default defineConfig({
  root,
  resolve: { alias: { '~': root, electron: path.join(root, 'runtime/electron.ts') } },
  define: settingDefines,
  test: {
    include: ['e2e/bench/*.bench.ts'],
    // Returning false drops a log, so just the lines that begin with the mark get printed.
    onConsoleLog: (log) => log.startsWith(FIGURE_MARK),
    globalSetup: 'e2e/harness/build.ts',
    testTimeout: 600_000,
    hookTimeout: 60_000,
    fileParallelism: false,
    reporters: [['default', { summary: false }]],
  },
})
