import { execFileSync } from 'node:child_process'
import { readFileSync } from 'node:fs'
import path from 'node:path'
import { transformAsync } from '@babel/core'
import extractMessages, { type ExtractedMessage } from '@lingui/babel-plugin-extract-messages'
import lingui from '@lingui/babel-plugin-lingui-macro'
import { expect, test } from 'vitest'
import { linguiConfig, messageFiles, readMessages, type MessageArea } from '../tools/messages.ts'

const root = path.resolve(import.meta.dirname, '..')
const sources = execFileSync('git', ['ls-files', '-co', '--exclude-standard', '*.ts', '*.tsx'], {
  cwd: root,
  encoding: 'utf8',
})
  .split('\n')
  .filter((file) => file && !/\.(test|kit)\.tsx?$|\.d\.ts$/.test(file))

async function messagesOf(file: string): Promise<string[]> {
  const code = readFileSync(path.join(root, file), 'utf8')
  if (!/@lingui\/(core|react)\/macro/.test(code)) return []
  const found: string[] = []
  await transformAsync(code, {
    filename: path.join(root, file),
    babelrc: false,
    configFile: false,
    code: false,
    parserOpts: { plugins: file.endsWith('.tsx') ? ['typescript', 'jsx'] : ['typescript'] },
    plugins: [
      [lingui, { linguiConfig, extract: true }],
      [
        extractMessages,
        {
          onMessageExtracted: ({ message, context }: ExtractedMessage) =>
            found.push(context ? `${message}\u001f${context}` : message!),
        },
      ],
    ],
  })
  return found
}

const used = Promise.all(sources.map(async (file) => ({ file, messages: await messagesOf(file) })))

/** Placeholder names and element slots, which a translation may reorder but not lose. */
const slots = (text: string) => [...new Set(text.match(/\{\w+(?=[,}])|<\/?\d+\/?>/g))].sort()

test.each<MessageArea>(['host', 'pages'])(
  'every text of the %s has its Vietnamese, and none is left over',
  async (area) => {
    const written = messageFiles(area).flatMap((file) => Object.entries(readMessages(file)))
    const catalogue = new Map(written)
    const shown = (await used)
      .filter(({ file }) => file.startsWith('host/') === (area === 'host'))
      .flatMap(({ file, messages }) => messages.map((message) => ({ file, message })))

    expect(shown.filter(({ message }) => !catalogue.get(message))).toEqual([])
    const messages = new Set(shown.map(({ message }) => message))
    expect([...catalogue.keys()].filter((message) => !messages.has(message))).toEqual([])
    expect(written.filter(([source, text]) => catalogue.get(source) !== text)).toEqual([])
    for (const [source, text] of written) expect(slots(text), source).toEqual(slots(source.split('\u001f')[0]!))
  },
)
