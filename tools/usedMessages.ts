import { execFileSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import path from 'node:path'
import { transformAsync } from '@babel/core'
import extractMessages, { type ExtractedMessage } from '@lingui/babel-plugin-extract-messages'
import lingui from '@lingui/babel-plugin-lingui-macro'
import { CONTEXT_SEPARATOR, linguiConfig } from './messages.ts'

const root = path.resolve(import.meta.dirname, '..')

export interface UsedMessage {
  /** The source file that shows it. */
  file: string
  /** Its English, with its context if it has one, as the catalogues' keys are. */
  message: string
}

function listSources(): string[] {
  const files = execFileSync('git', ['ls-files', '-co', '--exclude-standard', '*.ts', '*.tsx'], {
    cwd: root,
    encoding: 'utf8',
  })
  return files
    .split('\n')
    .filter((file) => file && !/\.(test|kit)\.tsx?$|\.d\.ts$/.test(file) && existsSync(path.join(root, file)))
}

async function messagesOf(file: string): Promise<UsedMessage[]> {
  const code = readFileSync(path.join(root, file), 'utf8')
  if (!/@lingui\/(core|react)\/macro/.test(code)) return []
  const found: UsedMessage[] = []
  const onMessageExtracted = ({ message = '', context }: ExtractedMessage) =>
    found.push({ file, message: context ? message + CONTEXT_SEPARATOR + context : message })
  await transformAsync(code, {
    filename: path.join(root, file),
    babelrc: false,
    configFile: false,
    code: false,
    parserOpts: { plugins: file.endsWith('.tsx') ? ['typescript', 'jsx'] : ['typescript'] },
    plugins: [
      [lingui, { linguiConfig, extract: true }],
      [extractMessages, { onMessageExtracted }],
    ],
  })
  return found
}

/** Every text that the client shows. A file that can't be read fails it, or is told of and left out. */
export async function findUsedMessages(tellBroken?: (error: Error) => void): Promise<UsedMessage[]> {
  const readOne = (file: string) =>
    messagesOf(file).catch((error: Error) => {
      if (!tellBroken) throw error
      tellBroken(error)
      return []
    })
  return (await Promise.all(listSources().map(readOne))).flat()
}
