// Checks everything that the project has to check: `npm test`, or `npm test -- FILE…` for some tests alone.
import { execFile, spawn } from 'node:child_process'
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { installMissing } from './install.mjs'

await installMissing()

const files = process.argv.slice(2)
const report = path.join(mkdtempSync(path.join(tmpdir(), 'tavrin-test-')), 'report.json')
const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${report}`]

/** Goes on beside the tests, and is printed after them: among their many lines nobody would see it. */
const check = (title, ...command) =>
  new Promise((resolve) => {
    execFile('npx', ['--no-install', ...command], { maxBuffer: Infinity }, (error, output, errors) =>
      resolve({ isSound: !error, text: `\n> ${title}\n${output}${errors}`.trimEnd() }),
    )
  })

const tests = new Promise((resolve) => {
  const run = spawn('npx', ['--no-install', 'vitest', 'run', ...reporters, ...files], { stdio: 'inherit' })
  run.on('exit', (code) => resolve(code === 0))
})
const checks =
  files.length > 0 ? [] : [check('Types', 'tsc'), check('Lint', 'oxlint'), check('Format', 'oxfmt', '--check')]

const areSound = [await tests]
for (const { isSound, text } of await Promise.all(checks)) {
  console.log(text)
  areSound.push(isSound)
}

// A run that couldn't begin has written none, and has said why.
if (existsSync(report)) {
  const { testResults, numPassedTests, numFailedTests, numPendingTests } = JSON.parse(readFileSync(report, 'utf8'))
  for (const { name, assertionResults } of testResults) {
    for (const { status, fullName, failureMessages } of assertionResults) {
      if (status !== 'passed' || failureMessages.length === 0) continue
      const firstError = failureMessages[0].replace(/\n.*node_modules.*/g, '')
      console.log(`\nPassed only at the second try: ${path.relative('', name)} > ${fullName}\n${firstError}`)
    }
  }
  console.log(`\n${numPassedTests} passed, ${numFailedTests} failed, ${numPendingTests} skipped`)
}
rmSync(path.dirname(report), { recursive: true })
process.exit(areSound.every(Boolean) ? 0 : 1)
