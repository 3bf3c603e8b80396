// Checks everything that the project has to check: `npm test`, or `npm test -- FILE…` for some tests alone.
import { spawnSync } from 'node:child_process'
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { installMissing } from './install.mjs'

await installMissing()

const run = (title, ...command) => {
  console.log(`\n> ${title}`)
  return spawnSync('npx', ['--no-install', ...command], { stdio: 'inherit' }).status === 0
}

const files = process.argv.slice(2)
const report = path.join(mkdtempSync(path.join(tmpdir(), 'tavrin-test-')), 'report.json')
const tests = (...options) =>
  run('Tests', 'vitest', 'run', '--reporter=default', '--reporter=json', `--outputFile.json=${report}`, ...options)

const sound =
  files.length > 0
    ? tests(...files)
    : // All of them, whatever fails first: one run shows every fault.
      [run('Types', 'tsc'), run('Lint', 'oxlint'), run('Format', 'oxfmt', '--check'), tests()].every(Boolean)

// A run that couldn't begin has written none, and has said why.
if (existsSync(report)) {
  const { numPassedTests, numFailedTests, numPendingTests } = JSON.parse(readFileSync(report, 'utf8'))
  console.log(`\n${numPassedTests} passed, ${numFailedTests} failed, ${numPendingTests} skipped`)
}
rmSync(path.dirname(report), { recursive: true })
process.exit(sound ? 0 : 1)
