/*
 * Holds the messages found in the code against the written catalogues, for host and pages apart,
 * and compares the placeholders of each text with its translation.
 */
import { expect, test } from 'vitest'
import { messageFiles, readMessages, type MessageArea } from '../tools/messages.ts'
import { findUsedMessages } from '../tools/usedMessages.ts'

const used = findUsedMessages()

/** Placeholder names and element slots, which a translation may reorder but not lose. */
const slots = (text: string) => [...new Set(text.match(/\{\w+(?=[,}])|<\/?\d+\/?>/g))].sort()

test.each<MessageArea>(['host', 'pages'])(
  'every text of the %s has its Vietnamese, and none is left over',
  async (area) => {
    const written = messageFiles(area).flatMap((file) => Object.entries(readMessages(file)))
    const catalogue = new Map(written)
    // Both sides must agree: a file under `host/` counts for the host, and one elsewhere for the
    // pages.
    const shown = (await used).filter(({ file }) => file.startsWith('host/') === (area === 'host'))

    const untranslated = shown.filter(({ message }) => !catalogue.get(message))
    expect(untranslated, '`npm run messages` adds them to the catalogues, for you to translate').toEqual([])
    const messages = new Set(shown.map(({ message }) => message))
    const leftOver = [...catalogue.keys()].filter((message) => !messages.has(message))
    expect(leftOver, '`npm run messages` says which can go').toEqual([])
    // The map keeps the last text of a repeated message, so an earlier one that differs shows up
    // here.
    expect(written.filter(([source, text]) => catalogue.get(source) !== text)).toEqual([])
    // What follows U+001F in a key is cut off before its slots are compared.
    for (const [source, text] of written) expect(slots(text), source).toEqual(slots(source.split('\u001f')[0]!))
  },
)
