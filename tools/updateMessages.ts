// `npm run messages`: gives the Vietnamese catalogues the texts that they lack, and tells what they needn't hold.
// `npm run messages -- tasks` does so for some catalogues alone.
import { existsSync, writeFileSync } from 'node:fs'
import path from 'node:path'
import { messageFiles, messageFolder, readMessages } from './messages.ts'
import { findUsedMessages } from './usedMessages.ts'

const fileOf = (name: string) => path.join(messageFolder, `${name}.json`)
const nameOf = (file: string) => path.basename(file, '.json')

/** An area has one catalogue; what lies in `core`, `shell` and `ui` may have one for a folder inside. */
function catalogueOf(source: string): string {
  const folders = path.dirname(source).split('/')
  const [area = 'shell', ...inner] = folders[0] === 'renderer' ? folders.slice(2) : folders
  if (!['core', 'shell', 'ui'].includes(area)) return area
  return inner.findLast((name) => existsSync(fileOf(name))) ?? area
}

const wanted = process.argv.slice(2)
const isWanted = (catalogue: string) => wanted.length === 0 || wanted.includes(catalogue)

const used = await findUsedMessages((error) => console.error(`Left out: ${error.message}\n`))
const files = [...messageFiles('host'), ...messageFiles('pages')]
const known = new Map(files.map((file) => [nameOf(file), readMessages(file)]))
const translated = new Set([...known.values()].flatMap((texts) => Object.keys(texts)))

const added = new Map<string, string[]>()
for (const { file, message } of used) {
  const catalogue = catalogueOf(file)
  if (translated.has(message) || !isWanted(catalogue)) continue
  translated.add(message)
  added.set(catalogue, [...(added.get(catalogue) ?? []), message])
}
for (const [catalogue, messages] of added) {
  const file = fileOf(catalogue)
  const texts = existsSync(file) ? readMessages(file) : {}
  const all = { ...texts, ...Object.fromEntries(messages.map((message) => [message, ''])) }
  writeFileSync(file, `${JSON.stringify(all, null, 2)}\n`)
}

const shown = new Set(used.map(({ message }) => message))
const tell = (title: string, texts: (catalogue: Record<string, string>) => string[]) => {
  for (const name of new Set([...known.keys(), ...added.keys()])) {
    const found = isWanted(name) ? texts(readMessages(fileOf(name))) : []
    if (found.length > 0) console.log(`\n${title} in ${name}.json:\n${found.map((text) => `  ${text}`).join('\n')}`)
  }
}
tell('Without Vietnamese', (texts) => Object.keys(texts).filter((text) => !texts[text]))
tell('No longer used', (texts) => Object.keys(texts).filter((text) => !shown.has(text)))
