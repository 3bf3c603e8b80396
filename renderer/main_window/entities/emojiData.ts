import type { EmojiData, EmojiDataResolver } from 'frimousse'
import { EMOJI_SHORTCODES, glyphOf } from './accessoryEmoji.ts'

/** Written out, so that each language is a file of its own, read when a picker opens in it. */
const datasets = {
  en: () => Promise.all([import('emojibase-data/en/compact.json'), import('emojibase-data/en/messages.json')]),
  vi: () => Promise.all([import('emojibase-data/vi/compact.json'), import('emojibase-data/vi/messages.json')]),
}

const capitalize = (text: string) => text.charAt(0).toLocaleUpperCase() + text.slice(1)

/** The emoji that can be stored, named in the picker's language. They come with the app: nothing is fetched. */
export const resolveEmojiData: EmojiDataResolver = async (locale) => {
  const [{ default: emojis }, { default: messages }] = await datasets[locale === 'vi' ? 'vi' : 'en']()
  return {
    locale,
    emojis: emojis
      .map(({ hexcode, group = -1, label, tags = [] }) => ({
        emoji: glyphOf(hexcode),
        category: group,
        label: capitalize(label),
        version: 0,
        // Each tag that holds the text counts: “thumb” found the thumb that points down first, which has two.
        tags: [tags.join(' ')],
      }))
      .filter(({ emoji }) => EMOJI_SHORTCODES.has(emoji)),
    categories: messages.groups.map(({ order, message }) => ({ index: order, label: capitalize(message) })),
    skinTones: Object.fromEntries(
      messages.skinTones.map(({ key, message }) => [key, message]),
    ) as EmojiData['skinTones'],
  }
}
